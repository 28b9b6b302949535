import { Injectable } from '@angular/core';

export class Timer {
  private active = false;

  constructor(private readonly id: string) {}

  getId(): string {
    return this.id;
  }

  isActive(): boolean {
    return this.active;
  }

  start(): void {
    this.active = true;
  }

  stop(): void {
    this.active = false;
  }
}

@Injectable({ providedIn: 'root' })
export class TimerManager {
  readonly pool = ['1', '2', '3'].map((id) => new Timer(id));

  start(): void {
    this.pool.forEach((timer) => timer.start());
  }

  startAll(): void {
    this.start();
  }

  release(): void {
    this.pool.forEach((timer) => timer.stop());
  }

  stopAll(): void {
    this.release();
  }
}
