import type { Node2D } from '../../../engine/2d';
import { CameraFollow } from '../../../script/qzframework';
import { mgrDirector, placeUnder, type ViewBase } from '../../../script/qzframework/view';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { strikePose } from '../poses';

/** Stage units in which a metre shows, on every stage. */
const METRE = 134;
const OUT_OF_VIEW = 1000;

/** The first three of a board in person, behind the nodes of a view, each with her feet on a node's place. */
export class Podium {
  private readonly figures: { avatar: RoleAvatar; stand: Node2D; outfit: readonly number[] | null }[];

  constructor(
    private readonly view: ViewBase,
    stands: Node2D[],
  ) {
    view.initScene3DBack();
    // All three are equally tall and look straight ahead.
    view.cameraBack.orthographic = true;
    view.cameraBack.orthographicVerticalSize = mgrDirector.height / METRE;
    const follow = view.cameraBack.getScript(CameraFollow)!;
    Object.assign(follow, { distance: 8, endRotation: { x: -5, y: 0, z: 0 }, lerpValue: 1 });
    follow.onLateUpdate();
    this.figures = stands.map((stand) => {
      const avatar = view.scene3DBack!.addChild(new RoleAvatar());
      avatar.transform.setLocalPosition(OUT_OF_VIEW, 0, 0);
      return { avatar, stand, outfit: null };
    });
  }

  /** Dresses them anew; a place without an outfit stays empty. */
  show(outfits: readonly (readonly number[])[]): void {
    for (const [index, figure] of this.figures.entries()) {
      const { avatar, stand } = figure;
      const outfit = outfits[index] ?? null;
      figure.outfit = outfit;
      avatar.transform.setLocalPosition(OUT_OF_VIEW, 0, 0);
      if (!outfit) continue;
      const enter = () => {
        if (figure.outfit !== outfit) return;
        placeUnder(
          this.view.cameraBack,
          avatar,
          stand.localToStage({ x: stand.width / 2, y: stand.height / 2 }),
        );
        strikePose(avatar, index + 1);
      };
      // What is still loading of the last outfit could not be taken off.
      avatar.registerAllLoadEndCallback(() => {
        if (figure.outfit !== outfit) return;
        avatar.clear();
        avatar.fillByPartIds(outfit);
        avatar.registerLoadEndCallback(enter);
      });
    }
  }
}
