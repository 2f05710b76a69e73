// `?textures=2` in the address: graphics that are drawn in software are quick only with few textures at a time.

const most = Number(new URLSearchParams(location.search).get('textures'));
if (most) {
  const { prototype, MAX_TEXTURE_IMAGE_UNITS } = WebGL2RenderingContext;
  const ask = prototype.getParameter;
  prototype.getParameter = function (name) {
    return name === MAX_TEXTURE_IMAGE_UNITS ? most : ask.call(this, name);
  };
}
