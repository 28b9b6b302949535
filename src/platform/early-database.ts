import { openDatabase } from './database';

// The first import of `main.ts`. Every start waits for this database, which opens while Angular starts.
openDatabase();
