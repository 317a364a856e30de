// Softens the steps of slanting edges, where points could not be looked at several times. All else stays as it is.
uniform sampler2D picture;
uniform vec2 pixel;
in vec2 across;
out vec4 finalColor;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy), most = textureSize(picture, 0) - 1;
    vec3 here = texelFetch(picture, at, 0).rgb;
    // Green is most of what the eye takes for brightness.
    float a = texelFetch(picture, clamp(at + ivec2(-1, 1), ivec2(0), most), 0).g, b = texelFetch(picture, clamp(at + ivec2(1, 1), ivec2(0), most), 0).g;
    float c = texelFetch(picture, clamp(at + ivec2(-1, -1), ivec2(0), most), 0).g, d = texelFetch(picture, clamp(at + ivec2(1, -1), ivec2(0), most), 0).g;
    float low = min(here.g, min(min(a, b), min(c, d))), high = max(here.g, max(max(a, b), max(c, d)));
    finalColor = vec4(here, 1.0);
    if (high - low < max(0.06, high * 0.14)) return;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008)), -6.0, 6.0) * pixel;
    vec3 near = 0.5 * (texture(picture, across - along * 0.17).rgb + texture(picture, across + along * 0.17).rgb);
    vec3 wide = near * 0.5 + 0.25 * (texture(picture, across - along * 0.5).rgb + texture(picture, across + along * 0.5).rgb);
    finalColor.rgb = wide.g < low || wide.g > high ? near : wide;
}
