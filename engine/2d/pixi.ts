/** The one door to PixiJS: it loads and works in Node too. */

// First: PixiJS looks at its surroundings while it loads.
import './headless';

import { CanvasTextMetrics, DOMAdapter, GlProgram } from 'pixi.js';
import { hasPage, headlessAdapter } from './headless';

if (!hasPage) DOMAdapter.set(headlessAdapter);

// Lines are as high as a Chinese sign, so that texts stand in the middle of what they label.
CanvasTextMetrics.METRICS_STRING = '国';
CanvasTextMetrics.BASELINE_SYMBOL = '';

// By default places in a texture are `mediump`. Phones keep 11 bits of that: one step is a whole pixel of a large atlas.
GlProgram.defaultOptions.preferredFragmentPrecision = 'highp';

export * from 'pixi.js';
