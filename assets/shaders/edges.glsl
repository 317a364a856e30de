// Softens the steps of slanting edges, where points could not be looked at several times. All else stays as it is.
uniform sampler2D picture;
out vec4 finalColor;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    // Two neighbours are enough: the other two look at this one.
    vec3 here = texelFetch(picture, at, 0).rgb;
    vec3 a = texelFetch(picture, ivec2(max(at.x - 1, 0), at.y), 0).rgb, b = texelFetch(picture, ivec2(at.x, max(at.y - 1, 0)), 0).rgb;
    // Green is most of what the eye takes for brightness.
    float edge = clamp((abs(here.g - a.g) + abs(here.g - b.g)) * 8.0 - 0.4, 0.0, 1.0);
    finalColor = vec4(mix(here, (a + b) * 0.5, edge * 0.5), 1.0);
}
