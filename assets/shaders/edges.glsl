// Softens the steps of slanting edges, where points could not be looked at several times. All else stays as it is.
#use grading
uniform sampler2D picture;
out vec4 finalColor;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy), size = textureSize(picture, 0), last = size - 1;
    vec4 whole = texelFetch(picture, at, 0);
    vec3 here = whole.rgb;
    // Green is most of what the eye takes for brightness.
    float left = texelFetch(picture, ivec2(max(at.x - 1, 0), at.y), 0).g, right = texelFetch(picture, ivec2(min(at.x + 1, last.x), at.y), 0).g;
    float below = texelFetch(picture, ivec2(at.x, max(at.y - 1, 0)), 0).g, above = texelFetch(picture, ivec2(at.x, min(at.y + 1, last.y)), 0).g;
    // An edge runs across its slope: one looks along it to both sides.
    vec2 slope = vec2(right - left, above - below), pixel = 1.0 / vec2(size);
    vec2 p = gl_FragCoord.xy * pixel, along = vec2(-slope.y, slope.x) * 1.1 * inversesqrt(dot(slope, slope) + 0.000001);
    float edge = clamp(dot(abs(slope), vec2(5.0)) - 0.4, 0.0, 1.0);
    // The shaded side of a bat or a board, seen from its edge, is a dark upright hair one pixel wide: there one looks across it.
    // Dots stay, for they are eyes, and so does what lies, like brows and bails.
    float hair = clamp((min(left, right) - max(here.g, min(below, above))) * 8.0 - 1.6, 0.0, 1.0);
    if (hair > edge) {
        along = vec2(1.0, 0.0);
        edge = hair;
    }
    // Letters keep the gaps in them: who paints what is written leaves a trace of glass there.
    if (whole.a < 0.994) edge = 0.0;
    vec3 sides = texture(picture, p + along * pixel).rgb + texture(picture, p - along * pixel).rgb;
    // A little less light in the corners holds the eye in the middle.
    vec2 aside = p - 0.5;
    finalColor = vec4(graded(mix(here, sides * 0.5, edge * 0.85)) * (1.0 - 0.32 * dot(aside, aside)), 1.0);
}
