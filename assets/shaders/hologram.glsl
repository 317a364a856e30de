// A figure of light: bright edges, and lines that run up through it. "tone" is its colour.
uniform vec4 tone;
vec4 paint() {
    vec3 v = normalize(eye - worldAt), n = normalize(normal);
    float edge = pow(1.0 - abs(dot(n, v)), 2.0);
    float lines = 0.75 + 0.25 * sin(worldAt.y * 90.0 - seconds * 6.0);
    float there = clamp(0.36 + edge, 0.0, 1.0) * lines;
    return vec4(tone.rgb * tone.rgb * (0.7 + 1.3 * edge) + edge * 0.25, there);
}
