// What an owner acquired and gives up with its end, in this order: tasks, timers, assets, effects, registrations.

import { type Starter, Task } from '../shared/task/task.ts';
import { RetainerScheduler } from './retainer-scheduler.ts';

const REASON = 'retainer is disposed.';

export class Retainer extends RetainerScheduler {
  private readonly tasks = new Set<Task<any>>();

  /** A task that goes on after the owner's end, unless it is handed to `addTask`. */
  task<T = void>(starter: Starter<T>, customCancellationError?: unknown): Task<T> {
    return new Task(starter, customCancellationError);
  }

  /** Cancels the task with the owner's end. */
  addTask<T extends Task<any>>(task: T): T {
    if (this.disposed) task.cancel(REASON);
    else this.tasks.add(task);
    return task;
  }

  removeTask(task: Task<any>, cancel = false): void {
    this.tasks.delete(task);
    if (cancel) task.cancel(REASON);
  }

  cancelAllTasks(): void {
    for (const task of this.tasks) task.cancel(REASON);
    this.tasks.clear();
  }

  override dispose(): void {
    this.cancelAllTasks();
    super.dispose();
  }
}
