// What shines by itself, out of a picture in which all else stays a little darker than white.
uniform sampler2D picture;
uniform vec2 pixel;
in vec2 across;
out vec4 finalColor;
vec3 glow(vec2 at) {
    vec3 c = texture(picture, at).rgb;
    return c * smoothstep(0.966, 0.995, max(c.r, max(c.g, c.b)));
}
void main() {
    finalColor = vec4((glow(across + pixel * vec2(-1.0, -1.0)) + glow(across + pixel * vec2(1.0, -1.0)) + glow(across + pixel * vec2(-1.0, 1.0)) + glow(across + pixel * vec2(1.0, 1.0))) * 0.25, 1.0);
}
