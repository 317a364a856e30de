// A painted board. It has no smaller pictures of itself: from afar one looks at several points of it, or its letters would crumble.
in vec2 uv;
in vec4 tint;
uniform sampler2D picture;
out vec4 finalColor;
void main() {
    vec2 x = dFdx(uv) * 0.25, y = dFdy(uv) * 0.25;
    finalColor = (texture(picture, uv + x + y) + texture(picture, uv + x - y) + texture(picture, uv - x + y) + texture(picture, uv - x - y)) * 0.25 * tint;
    finalColor.a *= 0.988;    // see "Written" in common.glsl
}
