/**
 * Lets PixiJS load and lay out text without a page (Node, tests): imported before it. On a page it does nothing.
 * Widths of texts are estimated there: a full-width sign is as wide as the font is high, any other 0.56 of it.
 */
import type { Adapter } from 'pixi.js';

export const hasPage = typeof document !== 'undefined';

if (typeof navigator === 'undefined') {
  Object.defineProperty(globalThis, 'navigator', {
    value: { userAgent: 'node', platform: 'node', maxTouchPoints: 0 },
    configurable: true,
    writable: true,
  });
}

class EstimatingContext {
  font = '10px sans-serif';
  letterSpacing = '0px';

  measureText(text: string) {
    const size = Number(/([\d.]+)px/.exec(this.font)?.[1] ?? 10);
    let width = 0;
    for (const sign of text) width += size * (sign.codePointAt(0)! >= 0x2e80 ? 1 : 0.56);
    return {
      width,
      actualBoundingBoxLeft: 0,
      actualBoundingBoxRight: width,
      actualBoundingBoxAscent: size * 0.88,
      actualBoundingBoxDescent: size * 0.24,
      fontBoundingBoxAscent: size * 0.88,
      fontBoundingBoxDescent: size * 0.24,
    };
  }
}

class EstimatingCanvas {
  constructor(
    public width = 1,
    public height = 1,
  ) {}
  getContext() {
    return new EstimatingContext();
  }
}

const unavailable = (what: string) => () => {
  throw new Error(`${what} needs a page`);
};

/** What PixiJS asks of its surroundings, as far as a node tree without pictures needs it. */
export const headlessAdapter = {
  createCanvas: (width?: number, height?: number) => new EstimatingCanvas(width, height),
  createImage: unavailable('An image'),
  getCanvasRenderingContext2D: () => EstimatingContext,
  getWebGLRenderingContext: () => class {},
  getNavigator: () => ({ userAgent: 'node', gpu: null }),
  getBaseUrl: () => 'file:///',
  getFontFaceSet: () => null,
  fetch: (url: RequestInfo, options?: RequestInit) => fetch(url, options),
  parseXML: unavailable('XML'),
} as unknown as Adapter;
