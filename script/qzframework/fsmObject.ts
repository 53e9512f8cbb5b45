type Handler = (() => void) | null | undefined;

interface Handlers {
  enter: Handler;
  execute: Handler;
  leave: Handler;
}

/** Stands for "no state". */
const NONE = -1;

/** A state machine that changes state only when its owner calls `update`. */
export class FSMObject {
  private curState = NONE;
  private nextState = NONE;
  private lastState = NONE;
  private readonly stateMap = new Map<number, Handlers>();

  /** Without any handler the call changes nothing. */
  registerState(state: number, enter?: Handler, execute?: Handler, leave?: Handler): void {
    if (enter || execute || leave) this.stateMap.set(state, { enter, execute, leave });
  }

  /** The handlers are the owner's methods of these names. */
  registerStateEx<Name extends string>(
    state: number,
    enter: Name,
    execute: Name,
    leave: Name,
    owner: Record<Name, () => void>,
  ): void {
    this.registerState(state, owner[enter].bind(owner), owner[execute].bind(owner), owner[leave].bind(owner));
  }

  /** The change happens at the next `update`. */
  setNextState(state: number): void {
    this.nextState = state;
  }

  /** Leaves and enters when another state is due, then executes the state asked for before this call. */
  update(): void {
    const next = this.stateMap.get(this.nextState);
    if (this.nextState !== this.curState) {
      const previous = this.stateMap.get(this.curState);
      this.lastState = this.curState;
      this.curState = this.nextState;
      previous?.leave?.();
      next?.enter?.();
    }
    next?.execute?.();
  }

  getCurState(): number {
    return this.curState;
  }

  getNextState(): number {
    return this.nextState;
  }

  getLastState(): number {
    return this.lastState;
  }

  /** Forgets states and handlers; no handler runs. */
  reset(): void {
    this.clear();
    this.stateMap.clear();
  }

  /** Back to no state; the handlers stay. */
  clear(): void {
    this.curState = NONE;
    this.nextState = NONE;
    this.lastState = NONE;
  }
}
