/*
 * Draws a fading ribbon behind a moving node. On each `lateUpdate` every attached trail samples
 * its node's position into a list, newest first, and drops what is older than `time`. Before a
 * camera draws, `prepare` turns that list into a strip of vertex pairs in buffers allocated once,
 * so list and buffers share the limit `MOST_POINTS`. Both steps read `frame.time`, so ages agree.
 */
import { BufferAttribute, BufferGeometry, DynamicDrawUsage } from 'three';
import { frame, isShown } from '../core';
import type { Camera } from './camera';
import { parseColor } from './colorText';
import type { TrailSpec } from './effectFile';
import { StandardMaterial } from './material';
import { type Matrix4, Vector3 } from './math';
import { MeshRenderer } from './meshRenderer';
import { BlendFactor, BlendMode, CullMode, RenderQueue } from './renderState';
import type { AnyTexture } from './texture';

/** Points of the way that are kept: 5 seconds of a fast finger. */
const MOST_POINTS = 300;
/** Shorter steps than this share of the width make no new point. */
const STEP = 0.15;

const all = new Set<TrailRenderer>();
/**
 * Scratch vectors shared by all trails and overwritten for each point, so nothing may hold on to
 * them.
 */
const along = new Vector3();
const side = new Vector3();

/** A ribbon along the way that its node has come, thinner and fainter toward the end. */
export class TrailRenderer extends MeshRenderer {
  /** Seconds until a piece is gone. 0 clears the trail and leaves none. */
  time = 1;
  /**
   * Full width of the ribbon; it also sets how far apart the points lie.
   */
  width = 0.1;
  private spec: TrailSpec = {};
  /**
   * Newest end, then oldest end; `prepare` reads just these two.
   */
  private colors = [parseColor('#ffffff'), parseColor('#ffffff00')];
  /** The newest first. */
  private points: { place: Vector3; born: number }[] = [];
  private readonly geometry = new BufferGeometry();

  override onAttached(): void {
    all.add(this);
    const attribute = (width: number) =>
      new BufferAttribute(new Float32Array(MOST_POINTS * 2 * width), width).setUsage(DynamicDrawUsage);
    this.geometry.setAttribute('position', attribute(3));
    this.geometry.setAttribute('color', attribute(4));
    this.geometry.setAttribute('uv', attribute(2));
    const index: number[] = [];
    // Point i owns vertices 2i and 2i + 1, and two triangles join it to the next point. The last
    // step starts at 596 and reaches vertex 599, the last of 600.
    for (let i = 0; i < (MOST_POINTS - 1) * 2; i += 2) index.push(i, i + 1, i + 2, i + 2, i + 1, i + 3);
    this.geometry.setIndex(index);
    this.geometry.setDrawRange(0, 0);
    this.setShapes([this.geometry]);
  }

  setUp(spec: TrailSpec, texture: AnyTexture | null): void {
    this.spec = spec;
    this.time = spec.time ?? 1;
    this.width = spec.width ?? 0.1;
    if (spec.colors) this.colors = spec.colors.map(parseColor);
    const material = new StandardMaterial();
    material.albedoTexture = texture;
    material.renderQueue = RenderQueue.transparent;
    material.cull = CullMode.off;
    material.depthWrite = false;
    material.blend = BlendMode.all;
    material.blendDst = spec.blend === 'add' ? BlendFactor.one : BlendFactor.oneMinusSourceAlpha;
    this.sharedMaterial = material;
  }

  override copyFrom(original: this): void {
    // Builds a material of its own for the copy. `setUp` resets `time` to that of the spec, so the
    // current one has to be copied afterwards.
    this.setUp(original.spec, (original.sharedMaterial as StandardMaterial | null)?.albedoTexture ?? null);
    this.time = original.time;
  }

  protected override onDestroy(): void {
    all.delete(this);
    this.geometry.dispose();
  }

  /** The ribbon is made of world points. */
  override place(out: Matrix4): Matrix4 {
    return out.identity();
  }

  /** Notes where the node is now and forgets what is too old. */
  follow(): void {
    const now = frame.time / 1000;
    const { points } = this;
    if (!isShown(this.owner) || this.time <= 0) {
      points.length = 0;
      return;
    }
    // Births only get older toward the end of the list, so the check can stop at the first point
    // that is young enough.
    while (points.length > 0 && now - points[points.length - 1].born > this.time) points.pop();
    const place = this.owner.transform.position;
    const [head, before] = points;
    // Until the head is far enough from the point before it, the head itself moves along and stays
    // fresh. With width 0.1 a new point needs a distance of 0.015.
    if (head && before && before.place.distanceTo(place) < this.width * STEP) {
      head.place.copy(place);
      head.born = now;
      return;
    }
    points.unshift({ place, born: now });
    if (points.length > MOST_POINTS) points.pop();
  }

  /** Turns the ribbon's flat side to the camera. */
  override prepare(camera: Camera): void {
    const { points, geometry } = this;
    // Set before the early return, so that a cleared trail doesn't keep drawing its old triangles.
    // Three points give 12 indices.
    geometry.setDrawRange(0, Math.max(0, points.length - 1) * 6);
    if (points.length < 2) return;
    const { position, color, uv } = geometry.attributes as Record<string, BufferAttribute>;
    const now = frame.time / 1000;
    const look = camera.transform.forward;
    const [from, to] = this.colors;
    for (let i = 0; i < points.length; i++) {
      const { place, born } = points[i];
      const age = Math.min(1, (now - born) / this.time);
      // Direction of the way from the neighbours on both sides; at the ends the point stands in
      // for the missing one.
      along.subVectors(points[Math.max(i - 1, 0)].place, points[Math.min(i + 1, points.length - 1)].place);
      // Pointed at both ends.
      side.crossVectors(along, look).setLength((this.width / 2) * (1 - age) * Math.min(1, i / 4));
      position.setXYZ(i * 2, place.x + side.x, place.y + side.y, place.z + side.z);
      position.setXYZ(i * 2 + 1, place.x - side.x, place.y - side.y, place.z - side.z);
      const mix = (a: number, b: number) => a + (b - a) * age;
      for (const corner of [0, 1]) {
        color.setXYZW(
          i * 2 + corner,
          mix(from.x, to.x),
          mix(from.y, to.y),
          mix(from.z, to.z),
          mix(from.w, to.w),
        );
        uv.setXY(i * 2 + corner, age, corner);
      }
    }
    position.needsUpdate = true;
    color.needsUpdate = true;
    uv.needsUpdate = true;
  }
}

frame.on('lateUpdate', () => {
  for (const trail of all) trail.follow();
});
