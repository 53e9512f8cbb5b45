/** A uniform as the drawing library reads it: it looks at `value` at each draw. */
export interface Uniform {
  value: unknown;
}

/** Values that don't belong to a material: one slot for each name, filled before the draws that read it. */
class SharedUniforms {
  private readonly slots = new Map<string, Uniform>();

  get(name: string): Uniform {
    let slot = this.slots.get(name);
    if (!slot) {
      slot = { value: null };
      this.slots.set(name, slot);
    }
    return slot;
  }

  /** Sets a value by its name in the shader, members of structs included ("u_SunLight.color"). */
  set(name: string, value: unknown): void {
    const dot = name.indexOf('.');
    if (dot < 0) {
      this.get(name).value = value;
      return;
    }
    const slot = this.get(name.slice(0, dot));
    slot.value ??= {};
    (slot.value as Record<string, unknown>)[name.slice(dot + 1)] = value;
  }
}

export const SHARED_UNIFORMS = new SharedUniforms();
