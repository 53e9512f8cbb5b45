/*
 * Turns the particle description from an effect file into a three.quarks system and runs such
 * systems for a scene. createSystem fills in defaults and converts angles from degrees to radians;
 * shape, behaviors and material come from the helpers above it or from its own lines. A
 * ParticleLayer takes systems in and out, is told each frame where they stand, moves them on with
 * update, and hands over the batches to draw. A removed system is not disposed and can be added
 * again.
 */
import {
  CustomBlending,
  DoubleSide,
  type Material,
  type Matrix4 as Matrix,
  MeshBasicMaterial,
  type Object3D,
  OneFactor,
  OneMinusSrcAlphaFactor,
  Scene,
  SrcAlphaFactor,
  type Texture,
  ZeroFactor,
} from 'three';
import {
  ApplyForce,
  BatchedRenderer,
  type Behavior,
  Bezier,
  CircleEmitter,
  ColorOverLife,
  ConeEmitter,
  ConstantColor,
  ConstantValue,
  type EmitterShape,
  Gradient,
  GridEmitter,
  HemisphereEmitter,
  IntervalValue,
  OrbitOverLife,
  ParticleSystem,
  PiecewiseBezier,
  PointEmitter,
  RandomColor,
  RenderMode,
  RotationOverLife,
  SizeOverLife,
  SpeedOverLife,
  SphereEmitter,
  TurbulenceField,
  Vector3,
  Vector4,
} from 'three.quarks';
import { parseColor } from './colorText';
import type { Curve, ParticleSpec, Range } from './effectFile';
import { RenderQueue } from './renderState';

const RADIANS = Math.PI / 180;
const FACES = {
  camera: RenderMode.BillBoard,
  upright: RenderMode.VerticalBillBoard,
  ground: RenderMode.HorizontalBillBoard,
  stretch: RenderMode.StretchedBillBoard,
};

/**
 * A number stays fixed; a pair gives each particle a random value between the two. The unit scales
 * both ends: [0, 180] with RADIANS becomes 0 to about 3.14.
 */
const value = (range: Range, unit = 1) =>
  typeof range === 'number'
    ? new ConstantValue(range * unit)
    : new IntervalValue(range[0] * unit, range[1] * unit);

function color(text: string): Vector4 {
  const { x, y, z, w } = parseColor(text);
  return new Vector4(x, y, z, w);
}

/** Straight lines from one point to the next. */
function curve(points: Curve): PiecewiseBezier {
  // Each piece starts at its point's time and lasts until the next one starts.
  return new PiecewiseBezier(
    points.map(([at, from], i) => {
      // The last point has no next one, so its piece is flat and holds the value.
      const to = points[i + 1]?.[1] ?? from;
      // Control points at equal steps make a Bezier curve a straight line: from 0 to 3 they are 0,
      // 1, 2 and 3.
      const third = (to - from) / 3;
      return [new Bezier(from, from + third, to - third, to), at];
    }),
  );
}

function shapeOf(spec: ParticleSpec): EmitterShape {
  const { radius = 0.1, fill: thickness = 1, area = [1, 1] } = spec;
  switch (spec.shape ?? 'point') {
    case 'sphere':
      return new SphereEmitter({ radius, thickness });
    case 'hemisphere':
      return new HemisphereEmitter({ radius, thickness });
    case 'cone':
      // The file gives the full opening in degrees, while the emitter wants the angle from the
      // axis to the side in radians: 30 becomes 15 degrees, about 0.26.
      return new ConeEmitter({ radius, thickness, angle: ((spec.opening ?? 30) * RADIANS) / 2 });
    case 'circle':
      return new CircleEmitter({ radius, thickness });
    case 'rectangle':
      // Particles start from the points of a grid of 24 by 24 laid over the area, not from just
      // anywhere in it.
      return new GridEmitter({ width: area[0], height: area[1], column: 24, row: 24 });
    default:
      return new PointEmitter();
  }
}

/**
 * Adds a behavior for each field that is set. A spin, orbit or wind of 0 counts as not set.
 */
function behaviorsOf(spec: ParticleSpec): Behavior[] {
  const behaviors: Behavior[] = [];
  if (spec.colors) {
    // The gradient takes color and alpha as separate lists, so each key is parsed once and then
    // split, with the same time in both.
    const keys = spec.colors.map(([at, text]) => ({ at, ...parseColor(text) }));
    behaviors.push(
      new ColorOverLife(
        new Gradient(
          keys.map(({ at, x, y, z }) => [new Vector3(x, y, z), at]),
          keys.map(({ at, w }) => [w, at]),
        ),
      ),
    );
  }
  if (spec.sizes) behaviors.push(new SizeOverLife(curve(spec.sizes)));
  if (spec.speeds) behaviors.push(new SpeedOverLife(curve(spec.speeds)));
  if (spec.spin) behaviors.push(new RotationOverLife(value(spec.spin, RADIANS)));
  if (spec.orbit) behaviors.push(new OrbitOverLife(value(spec.orbit, RADIANS), new Vector3(0, 1, 0)));
  if (spec.force) {
    const way = new Vector3(...spec.force);
    // Must be read before normalize, which changes the vector in place. A force of [0, -3, 4]
    // gives strength 5 and direction (0, -0.6, 0.8); one of length 0 has no direction and is left
    // out.
    const strength = way.length();
    if (strength > 0) behaviors.push(new ApplyForce(way.normalize(), new ConstantValue(strength)));
  }
  if (spec.wind) {
    const push = new Vector3(spec.wind, spec.wind, spec.wind);
    behaviors.push(new TurbulenceField(new Vector3(1, 1, 1), 1, push, new Vector3(0.6, 0.6, 0.6)));
  }
  return behaviors;
}

/**
 * The material is new for each system, but the texture is the caller's and is shared.
 */
export function createSystem(spec: ParticleSpec, texture: Texture): ParticleSystem {
  const material = new MeshBasicMaterial({
    map: texture,
    transparent: true,
    side: DoubleSide,
    blending: CustomBlending,
    blendSrc: SrcAlphaFactor,
    blendDst: spec.blend === 'add' ? OneFactor : OneMinusSrcAlphaFactor,
  });
  // One color holds for all particles, two give each a random one between them, and none means
  // white.
  const colors = typeof spec.color === 'string' ? [spec.color] : (spec.color ?? ['#ffffff']);
  const [columns, rows] = spec.tiles ?? [1, 1];
  // Only life has no default. Without rate, rateByWay or bursts nothing is emitted. The order is
  // added to the transparent queue, so 2 becomes 3002 and is drawn after materials at 3000.
  return new ParticleSystem({
    material,
    duration: spec.duration ?? 1,
    looping: spec.loop ?? true,
    prewarm: spec.prewarm ?? false,
    emissionOverTime: new ConstantValue(spec.rate ?? 0),
    emissionOverDistance: new ConstantValue(spec.rateByWay ?? 0),
    emissionBursts: (spec.bursts ?? []).map(([time, count]) => ({
      time,
      count: value(count),
      cycle: 1,
      interval: 0.01,
      probability: 1,
    })),
    startLife: value(spec.life),
    startSpeed: value(spec.speed ?? 0),
    startSize: value(spec.size ?? 0.1),
    startRotation: value(spec.angle ?? 0, RADIANS),
    startColor: colors[1]
      ? new RandomColor(color(colors[0]), color(colors[1]))
      : new ConstantColor(color(colors[0])),
    startTileIndex: value(spec.tile ?? 0),
    uTileCount: columns,
    vTileCount: rows,
    shape: shapeOf(spec),
    behaviors: behaviorsOf(spec),
    renderMode: FACES[spec.face ?? 'camera'],
    speedFactor: spec.stretch ?? 0.1,
    worldSpace: spec.inWorld ?? false,
    renderOrder: RenderQueue.transparent + (spec.order ?? 0),
  });
}

/** All particles of one 3D scene. */
export class ParticleLayer {
  private readonly batches = new BatchedRenderer();
  private readonly scene = new Scene().add(this.batches);

  add(system: ParticleSystem): void {
    const emitter = system.emitter as unknown as Object3D;
    // Otherwise three.js would rebuild the matrix from the emitter's unused position, rotation and
    // scale, and undo what place has set.
    emitter.matrixAutoUpdate = false;
    this.scene.add(emitter);
    this.batches.addSystem(system);
    // A system is kept while its node is hidden, so it has to be started over when it comes back.
    system.restart();
  }

  remove(system: ParticleSystem): void {
    this.batches.deleteSystem(system);
    (system.emitter as unknown as Object3D).removeFromParent();
  }

  place(system: ParticleSystem, world: Readonly<Matrix>): void {
    const emitter = system.emitter as unknown as Object3D;
    // The emitter hangs directly below a scene that is never moved, so its local and world matrix
    // are the same. Both are set because three.js derives the world matrix from the local one when
    // it updates the tree.
    emitter.matrix.copy(world);
    emitter.matrixWorld.copy(world);
  }

  update(seconds: number): void {
    if (this.batches.systemToBatchIndex.size > 0) this.batches.update(seconds);
  }

  /** What the scene has to draw now. */
  get drawn(): Object3D[] {
    // A batch stays in the list after its last system has gone, so empty ones are left out. Alpha
    // blending is set on each call, which also reaches batches added since the last one.
    return this.batches.batches.filter((batch) => {
      coverOnlyWhatIsCovered(batch.material as Material);
      return batch.systems.size > 0;
    });
  }

  destroy(): void {
    for (const batch of this.batches.batches) {
      batch.dispose();
      // The drawing library would keep it for ever.
      (batch.material as Material).dispose();
    }
  }
}

/** The library leaves out how alpha blends: added light must not hide the 2D nodes behind the scene. */
function coverOnlyWhatIsCovered(material: Material): void {
  // Covering particles add up: alpha 0.5 over 0.5 gives 0.5 + 0.5 * (1 - 0.5) = 0.75. Added light
  // takes 0 of its own alpha and all of what is there, so 0.5 stays 0.5.
  const covers = material.blendDst === OneMinusSrcAlphaFactor;
  material.blendSrcAlpha = covers ? OneFactor : ZeroFactor;
  material.blendDstAlpha = covers ? OneMinusSrcAlphaFactor : OneFactor;
}
