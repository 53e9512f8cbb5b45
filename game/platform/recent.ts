import { time } from '../../script/qzframework';

/** Less than so many seconds ago. A clock that was set back must not make it last until the old time returns. */
export const isRecent = (since: number, seconds: number): boolean => Math.abs(time() - since) < seconds;
