/*
 * A button in a reusable list that shows its action's name and, when picked, calls the function
 * the action carries.
 */
import { ButtonCell } from '../common/buttonCell';
import type { TestAction } from './testActions';

export class vTestReuseListItem extends ButtonCell<TestAction> {
  override sourceName = 'node/vTestReuseListItem';

  constructor() {
    super();
    this.size(170, 60);
  }

  protected override textOf({ name }: TestAction): string {
    return name;
  }

  protected override onPick({ fOnClick }: TestAction): void {
    fOnClick();
  }
}
