/*
 * Keeps the look of the toon material as named shader values and switches. An accessor takes a
 * number or a colour, clamps numbers, and stores the result under the uniform's name for the
 * fragment shader to read. Most of these accessors come from a table at the end of the module,
 * whose loop runs on import, so they are in place before any code that imports the class can make
 * a material. Tint, sheer height and render mode are written by hand, because they also switch a
 * define or set render states.
 */
import { ShaderRegistry, Vector4 } from '../../../engine/3d';
import { CARTOON_FRAGMENT, CARTOON_VERTEX } from './cartoonShader';
import {
  ATTRIBUTES,
  COMMON_UNIFORMS,
  CustomMaterial,
  clamp,
  SPOT_UNIFORMS,
  uniformsOf,
} from './customMaterial';

/**
 * Exact comparison, alpha included: (1, 1, 1, 0.5) isn't white and so needs the tint.
 */
const isWhite = (color: Vector4) => color.x === 1 && color.y === 1 && color.z === 1 && color.w === 1;

/** The heroine's look: flat light with a soft-edged shadow band, a sheen and a bright rim. */
export class CartoonMaterial extends CustomMaterial {
  /**
   * Continues the base class's modes 1 to 5: drawn like an opaque surface, but from both sides.
   */
  static readonly RENDERMODE_OPAQUE_CULL_NONE = 6;
  /**
   * The number last assigned, even when it was taken as a queue; undefined until then, as the
   * constructor sets no mode.
   */
  private mode: number | undefined;

  // All 0 to 1 (the outline's width to 0.05); the accessors stand below the class.
  declare shadowColor: Vector4;
  /**
   * `declare` gives the type only. A real class field could put an own property on each material,
   * which would hide the accessor on the prototype.
   */
  declare shadowRange: number;
  declare shadowIntensity: number;
  declare shadowBoundary: number;
  declare specularColor: Vector4;
  declare specularRange: number;
  declare specularIntensity: number;
  declare secondShadowColor: Vector4;
  declare secondShadowRange: number;
  declare secondShadowIntensity: number;
  declare secondShadowBoundary: number;
  declare EdgeHightColor: Vector4;
  declare EdgeHightRange: number;
  declare EdgeHightIntensity: number;
  declare EdgeHightBoundary: number;
  /** Kept for the editors; the outline isn't drawn. */
  declare outlineColor: Vector4;
  declare outlineWidth: number;
  declare outlineLightness: number;

  constructor() {
    super('CartoonShader');
    const first: Record<string, unknown> = {
      u_ShadowColor: new Vector4(0.6663285, 0.6544118, 1, 1),
      u_ShadowRange: 0.002,
      u_ShadowIntensity: 0.98,
      u_ShadowBoundary: 0.015,
      u_SpecularRange: 0.99,
      u_SpecularIntensity: 0.09,
      u_SpecularColor: new Vector4(1, 1, 1, 1),
      u_Second_ShadowColor: new Vector4(1, 1, 1, 1),
      u_Second_ShadowRange: 0,
      u_Second_ShadowIntensity: 0.98,
      u_Second_ShadowBoundary: 0,
      u_Edge_HighlightColor: new Vector4(0, 1, 0, 1),
      u_Edge_HighlightRange: 0,
      u_Edge_HighlightIntensity: 0.98,
      u_Edge_HighlightBoundary: 0,
      u_OutlineWidth: 0.001,
      u_OutlineLightness: 0.25,
      u_OutlineColor: new Vector4(1, 1, 1, 1),
    };
    // Goes straight to the store without clamping, so a first value has to lie within its
    // accessor's range.
    for (const [name, value] of Object.entries(first)) this.setValue(name, value);
  }

  /** Registers the shader; once, before the first material is made. */
  static initShader(): void {
    ShaderRegistry.register('CartoonShader', {
      attributes: ATTRIBUTES,
      uniforms: {
        ...COMMON_UNIFORMS,
        ...SPOT_UNIFORMS,
        ...uniformsOf('material', 'u_ShadowColor u_ShadowRange u_ShadowIntensity u_ShadowBoundary'),
        ...uniformsOf('material', 'u_SpecularRange u_SpecularColor u_SpecularIntensity'),
        ...uniformsOf('material', 'u_OutlineWidth u_OutlineLightness u_OutlineColor u_RandomDiscardFactor'),
        ...uniformsOf('material', 'u_Second_ShadowColor u_Second_ShadowRange'),
        ...uniformsOf('material', 'u_Second_ShadowIntensity u_Second_ShadowBoundary'),
        ...uniformsOf('material', 'u_Edge_HighlightColor u_Edge_HighlightRange'),
        ...uniformsOf('material', 'u_Edge_HighlightIntensity u_Edge_HighlightBoundary u_SheerHeight'),
      },
      vertex: CARTOON_VERTEX,
      fragment: CARTOON_FRAGMENT,
    });
  }

  /**
   * Repeated because overriding the setter alone would leave the property without a getter.
   */
  override get albedoColor(): Vector4 {
    return super.albedoColor;
  }
  override set albedoColor(color: Vector4) {
    this.setValue(CartoonMaterial.ALBEDOCOLOR, color);
    // Must follow the store: `switchTint` reads both values back through the getters.
    this.switchTint();
  }

  /** 0.5 is neutral, 1.5 doubles. */
  override get albedoIdentity(): number {
    return super.albedoIdentity;
  }
  /**
   * Wider than the base class's 0 to 1. The shader multiplies by identity + 0.5, so 0 halves and
   * 10 gives 10.5 times.
   */
  override set albedoIdentity(identity: number) {
    this.setValue(CartoonMaterial.ALBEDOIDENTITY, clamp(identity, 0, 10));
    this.switchTint();
  }

  /** Height in the scene from which `alpha` counts no more; null: it counts everywhere. */
  get sheerHeight(): number | null {
    return this.getValue('u_SheerHeight') ?? null;
  }
  /**
   * 0 is a height and keeps SHEER on; only null or undefined turns it off.
   */
  set sheerHeight(height: number | null) {
    this.setSwitched('u_SheerHeight', 'SHEER', height);
  }

  /**
   * White at 0.5 would multiply by 1 * (0.5 + 0.5) = 1, so the shader can leave the step out
   * without changing the picture.
   */
  private switchTint(): void {
    this.setDefine('ALBEDO_COLOR', !isWhite(this.albedoColor) || this.albedoIdentity !== 0.5);
  }

  /** Modes 1 to 6; any other number becomes the render queue and changes nothing else. */
  get renderMode(): number | undefined {
    return this.mode;
  }
  set renderMode(value: number) {
    this.mode = value;
    // A queue keeps the states of the mode before: 4 and then 800 still blends and writes no
    // depth, only its place in the order changes.
    if (!this.applyRenderMode(value, 6)) this.renderQueue = value;
  }
}

/** Accessor -> value in the shader, and the top of its range for numbers. */
const VALUES = {
  shadowColor: ['u_ShadowColor'],
  shadowRange: ['u_ShadowRange', 1],
  shadowIntensity: ['u_ShadowIntensity', 1],
  shadowBoundary: ['u_ShadowBoundary', 1],
  specularColor: ['u_SpecularColor'],
  specularRange: ['u_SpecularRange', 1],
  specularIntensity: ['u_SpecularIntensity', 1],
  secondShadowColor: ['u_Second_ShadowColor'],
  secondShadowRange: ['u_Second_ShadowRange', 1],
  secondShadowIntensity: ['u_Second_ShadowIntensity', 1],
  secondShadowBoundary: ['u_Second_ShadowBoundary', 1],
  EdgeHightColor: ['u_Edge_HighlightColor'],
  EdgeHightRange: ['u_Edge_HighlightRange', 1],
  EdgeHightIntensity: ['u_Edge_HighlightIntensity', 1],
  EdgeHightBoundary: ['u_Edge_HighlightBoundary', 1],
  outlineColor: ['u_OutlineColor'],
  outlineWidth: ['u_OutlineWidth', 0.05],
  outlineLightness: ['u_OutlineLightness', 1],
} as const;

// `name` and `top` are new in each round, so every accessor keeps its own pair.
for (const [accessor, [name, top]] of Object.entries(VALUES)) {
  Object.defineProperty(CartoonMaterial.prototype, accessor, {
    get(this: CartoonMaterial) {
      return this.getValue(name);
    },
    // Colours have no top and pass unchanged. Numbers are clamped: an outlineWidth of 0.1 becomes
    // 0.05, a shadowRange of -1 becomes 0.
    set(this: CartoonMaterial, value: number | Vector4) {
      this.setValue(name, top === undefined ? value : clamp(value as number, 0, top));
    },
  });
}
