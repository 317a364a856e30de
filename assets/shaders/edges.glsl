// Softens the steps of slanting edges, where points could not be looked at several times. All else stays as it is.
uniform sampler2D picture;
uniform vec2 pixel;
in vec2 across;
out vec4 finalColor;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy), most = textureSize(picture, 0) - 1;
    vec3 here = texelFetch(picture, at, 0).rgb;
    vec3 a = texelFetch(picture, clamp(at + ivec2(-1, 0), ivec2(0), most), 0).rgb, b = texelFetch(picture, clamp(at + ivec2(1, 0), ivec2(0), most), 0).rgb;
    vec3 c = texelFetch(picture, clamp(at + ivec2(0, -1), ivec2(0), most), 0).rgb, d = texelFetch(picture, clamp(at + ivec2(0, 1), ivec2(0), most), 0).rgb;
    // Green is most of what the eye takes for brightness.
    float high = max(max(a.g, b.g), max(c.g, d.g)), low = min(min(a.g, b.g), min(c.g, d.g));
    float edge = smoothstep(0.05, 0.16, max(high, here.g) - min(low, here.g));
    finalColor = vec4(mix(here, (a + b + c + d) * 0.25, edge * 0.8), 1.0);
}
