/** Starts its work when called, and calls `done` exactly once when the work has ended, well or not. */
export type Task = (done: () => void) => void;

/** Runs groups of tasks one after another, the tasks of a group together. */
export class TaskManager {
  private readonly taskList: Task[][] = [];
  private executeFinishCallback?: () => void;
  curProgress = 0;
  totalProgress = 0;

  constructor(private readonly progressUpdateCallback?: (finished: number, total: number) => void) {}

  push(tasks?: readonly Task[] | null): void {
    if (!tasks?.length) return;
    this.totalProgress += tasks.length;
    this.taskList.push([...tasks]);
  }

  start(finish?: () => void): void {
    this.executeFinishCallback = finish;
    this.runNextGroup();
  }

  private runNextGroup(): void {
    const group = this.taskList.shift();
    if (!group) {
      this.executeFinishCallback?.();
      return;
    }
    let finished = 0;
    for (const task of group) {
      task(() => {
        finished++;
        this.curProgress++;
        this.progressUpdateCallback?.(this.curProgress, this.totalProgress);
        if (finished === group.length) this.runNextGroup();
      });
    }
  }
}
