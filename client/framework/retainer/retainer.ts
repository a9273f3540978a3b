// A retainer owns the resources of an object and releases them with it, in this order: tasks, timers, assets, effects, event
// listeners.

import { type Starter, Task } from '../shared/task/task.ts';
import { RetainerScheduler } from './retainer-scheduler.ts';

const REASON = 'retainer is disposed.';

export class Retainer extends RetainerScheduler {
  private readonly tasks = new Set<Task<any>>();

  /** Creates a task. It isn't cancelled with the owner unless it is passed to `addTask`. */
  task<T = void>(starter: Starter<T>, customCancellationError?: unknown): Task<T> {
    return new Task(starter, customCancellationError);
  }

  /** Cancels the task when the owner ends. */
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
