/*
 * Parts of a face that the characters share, each drawn straight onto the sketch around a given
 * point and scaled from one size or width. They paint over what is already there, so the skin must
 * come first.
 */
import { oval, type Point, type Sketch, smooth } from '../sketch';

type Eye = { size: number; tall?: number; iris?: string; look?: Point; lash?: boolean };

/** A big shining eye: dark above, its colour below, two lights on the same side in both eyes. */
export function eye(
  sketch: Sketch,
  x: number,
  y: number,
  { size, tall = 1.25, iris = '#7A4A86', look = [0, 0], lash }: Eye,
): void {
  // The look shifts the colour and both lights, while the dark shape stays where it is.
  const [rx, ry] = [size, size * tall];
  const [lookX, lookY] = look;
  const shape = oval(x, y, rx, ry);
  sketch.fill(shape, '#3B1B3F');
  sketch.inside(shape, () => {
    sketch.glow(x + lookX, y + ry * 0.55 + lookY, rx * 0.95, ry * 0.7, iris);
  });
  sketch.fill(oval(x - rx * 0.3 + lookX, y - ry * 0.38 + lookY, rx * 0.36, ry * 0.32), '#fff');
  sketch.fill(oval(x + rx * 0.36 + lookX, y + ry * 0.4 + lookY, rx * 0.17, ry * 0.15), '#fff', {
    opacity: 0.9,
  });
  if (lash) {
    // Sends the long end of the lash outward: left of the middle, side is -1 and the tip lies at x
    // - 1.25 rx. Exactly on the middle the sign is 0, and 1 steps in.
    const side = lash ? Math.sign(x - sketch.width / 2) || 1 : 1;
    sketch.line(
      smooth(
        `${x - side * rx} ${y - ry * 0.55}, ${x} ${y - ry * 1.08}, ${x + side * rx * 1.25} ${y - ry * 0.5}`,
        false,
      ),
      '#3B1B3F',
      size * 0.24,
    );
  }
}

/** A closed, happy eye. */
export function happyEye(sketch: Sketch, x: number, y: number, size: number, colour = '#3B1B3F'): void {
  sketch.line(
    smooth(`${x - size} ${y + size * 0.35}, ${x} ${y - size * 0.45}, ${x + size} ${y + size * 0.35}`, false),
    colour,
    size * 0.34,
  );
}

/** An eye that is half asleep, or only very calm. */
export function calmEye(sketch: Sketch, x: number, y: number, size: number, lid: string): void {
  // The arc spans the full width with sweep 0, so only the lower half of the ellipse is filled,
  // and the lid closes it on top.
  sketch.fill(`M${x - size} ${y}A${size} ${size * 1.1} 0 0 0 ${x + size} ${y}Z`, '#3B1B3F');
  sketch.fill(oval(x - size * 0.3, y + size * 0.34, size * 0.26, size * 0.24), '#fff');
  sketch.line(`M${x - size * 1.1} ${y}H${x + size * 1.1}`, lid, size * 0.3);
}

export function cheek(sketch: Sketch, x: number, y: number, size: number, colour = '#FF6F9C'): void {
  sketch.glow(x, y, size, size * 0.62, colour, 0.6);
}

/**
 * The stroke never gets thinner than 4: a width of 10 would give 2.4.
 */
export function smile(sketch: Sketch, x: number, y: number, width: number, colour = '#8A3560'): void {
  sketch.line(
    smooth(`${x - width} ${y}, ${x} ${y + width * 0.55}, ${x + width} ${y}`, false),
    colour,
    Math.max(4, width * 0.24),
  );
}

/** An open, laughing mouth with its tongue. */
export function laugh(sketch: Sketch, x: number, y: number, width: number, height = width * 1.1): void {
  const mouth = smooth(
    `${x - width} ${y}, ${x - width * 0.4} ${y + height * 0.08}, ${x + width * 0.4} ${y + height * 0.08}, ${x + width} ${y}, ${x + width * 0.62} ${y + height * 0.8}, ${x} ${y + height}, ${x - width * 0.62} ${y + height * 0.8}`,
  );
  sketch.fill(mouth, '#8A2A55');
  // The middle of the tongue lies just below the mouth, so only its upper part shows.
  sketch.inside(mouth, () => sketch.fill(oval(x, y + height * 1.02, width * 0.62, height * 0.42), '#FF7C9B'));
}
