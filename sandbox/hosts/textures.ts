// `?textures=2` in the address limits the number of textures, because software rendering is slow with many.

const most = Number(new URLSearchParams(location.search).get('textures'));
if (most) {
  const { prototype, MAX_TEXTURE_IMAGE_UNITS } = WebGL2RenderingContext;
  const ask = prototype.getParameter;
  prototype.getParameter = function (name) {
    return name === MAX_TEXTURE_IMAGE_UNITS ? most : ask.call(this, name);
  };
}
