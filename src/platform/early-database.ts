import { openDatabase } from './database';

// The first import of `main.ts`. Every start waits for this database, which opens while Angular starts.
try {
  openDatabase();
} catch {
  // The store meets the same failure, and goes on from memory.
}
