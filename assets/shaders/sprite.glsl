in vec2 uv;
in vec4 tint;
uniform sampler2D picture;
out vec4 finalColor;
void main() { finalColor = texture(picture, uv) * tint; }
