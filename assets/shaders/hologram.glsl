// A figure of light: bright edges, and lines that run up through it. "tone" is its colour; where that is clear, the surfaces keep their own.
uniform vec4 tone;
vec4 paint() {
    vec3 v = normalize(eye - worldAt), n = normalize(normal), light = tone.rgb * tone.rgb;
    float edge = pow(1.0 - abs(dot(n, v)), 2.0);
    float lines = 0.75 + 0.25 * sin(worldAt.y * 90.0 - seconds * 6.0);
    float there = clamp(0.36 + edge, 0.0, 1.0) * lines;
    vec3 pale = light * (0.7 + 1.3 * edge) + edge * 0.25;
    vec3 own = plainLight(tint.rgb, n, openness) * (0.8 + 0.25 * lines) + light * (0.04 + 0.9 * edge);
    return vec4(mix(own, pale, tone.a), mix(0.8 + 0.2 * lines, there, tone.a));
}
