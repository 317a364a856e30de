// Spectators in their rows, each in a shirt of its own, moving a little.
vec4 paint() {
    float r = length(worldAt.xz / vec2(1.0, 1.08));
    vec2 q = vec2(atan(worldAt.x, worldAt.z / 1.08) * 66.0, r / 2.15);
    vec2 id = floor(q), f = fract(q);
    float h = fract(sin(dot(id, vec2(127.1, 311.7))) * 43758.5), k = fract(h * 57.0), m = fract(h * 311.0);
    vec3 shirt = k < 0.34 ? vec3(0.026, 0.2, 0.77) : k < 0.56 ? vec3(0.81, 0.063, 0.048) : k < 0.72 ? vec3(1.0, 0.64, 0.048)
        : k < 0.88 ? vec3(0.92) : vec3(0.032, 0.436, 0.176);
    vec3 skin = mix(vec3(0.90, 0.55, 0.336), vec3(0.176, 0.068, 0.032), m);
    float up = 0.06 * sin(h * 40.0 + seconds * (2.0 + 3.0 * m));
    vec3 c = tint.rgb * (f.y < 0.08 ? 0.64 : 1.0);
    if (h > 0.12) {
        c = mix(c, shirt, step(length((f - vec2(0.5, 0.22 + up)) / vec2(0.42, 0.34)), 1.0));
        c = mix(c, skin, step(length((f - vec2(0.5, 0.68 + up)) / vec2(0.23, 0.19)), 1.0));
    }
    return vec4(throughAir(shineFlat(c, normalize(normal)) * 0.85, 1.0), 1.0);
}
