import { CustomTween, type QZProgressBar } from '../../script/qzframework';

const FILL_MS = 500;

/** A bar's move to a share, still to be started. It takes the place of the last one and of what was to follow that. */
export const fillBar = (bar: QZProgressBar, share: number): CustomTween =>
  CustomTween.actionFloat(bar.__node, bar.progress, share, FILL_MS, (progress) => {
    bar.progress = progress;
  });
