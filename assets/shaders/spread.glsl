// A smaller picture over the whole window, with softer edges.
#use grading
uniform sampler2D picture;
uniform vec2 pixel;
in vec2 across;
out vec4 finalColor;
void main() {
    vec3 here = texture(picture, across).rgb;
    vec2 aside = vec2(pixel.x, 0.0), above = vec2(0.0, pixel.y);
    vec3 a = texture(picture, across - aside).rgb, b = texture(picture, across + aside).rgb;
    vec3 c = texture(picture, across - above).rgb, d = texture(picture, across + above).rgb;
    float edge = smoothstep(0.05, 0.16, max(max(a.g, b.g), max(max(c.g, d.g), here.g)) - min(min(a.g, b.g), min(min(c.g, d.g), here.g)));
    finalColor = vec4(graded(mix(here, (a + b + c + d) * 0.25, edge * 0.6)), 1.0);
}
