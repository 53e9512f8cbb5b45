// Runs in the page before the game: counts the bytes that WebGL is asked to keep. `gpuMemory()` lists them.
// Plain JavaScript, for the browser is given this very text.
{
  const gl = WebGL2RenderingContext.prototype;
  const BYTES_A_PIXEL = { [gl.R8]: 1, [gl.DEPTH_COMPONENT16]: 2, [gl.RGBA16F]: 8, [gl.RGBA32F]: 16 };
  const kept = new Map();

  const after = (name, note) => {
    const call = gl[name];
    gl[name] = function (...given) {
      call.apply(this, given);
      note(this, ...given);
    };
  };
  const keep = (thing, kind, format, width, height, times) =>
    kept.set(thing, { kind, width, height, bytes: width * height * (BYTES_A_PIXEL[format] ?? 4) * times });
  const texture = (context, target) =>
    context.getParameter(target === gl.TEXTURE_2D ? gl.TEXTURE_BINDING_2D : gl.TEXTURE_BINDING_CUBE_MAP);
  const faces = (target) => (target === gl.TEXTURE_2D ? 1 : 6);
  const buffer = (context) => context.getParameter(gl.RENDERBUFFER_BINDING);

  after('texStorage2D', (context, target, _levels, format, width, height) =>
    keep(texture(context, target), 'texture', format, width, height, faces(target)),
  );
  after('texImage2D', (context, target, level, format, ...rest) => {
    // The short form of the call leaves the size to the picture.
    const [width, height] = rest.length === 3 ? [rest[2].width, rest[2].height] : rest;
    if (level === 0) keep(texture(context, target), 'texture', format, width, height, faces(target));
  });
  after('generateMipmap', (context, target) => {
    const entry = kept.get(texture(context, target));
    if (!entry || entry.hasSmallerCopies) return;
    entry.hasSmallerCopies = true;
    entry.bytes *= 4 / 3;
  });
  after('renderbufferStorage', (context, _target, format, width, height) =>
    keep(buffer(context), 'buffer', format, width, height, 1),
  );
  after('renderbufferStorageMultisample', (context, _target, samples, format, width, height) =>
    keep(buffer(context), 'buffer', format, width, height, Math.max(1, samples)),
  );
  for (const name of ['deleteTexture', 'deleteRenderbuffer'])
    after(name, (_context, thing) => kept.delete(thing));

  window.gpuMemory = () => [...kept.values()];
}
