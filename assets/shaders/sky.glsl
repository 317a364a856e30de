in vec3 worldAt;              // the direction of sight
uniform vec3 skyTop;
uniform vec3 skyBottom;
out vec4 finalColor;
void main() {
    vec3 sight = normalize(worldAt);
    float up = clamp(sight.y * 2.2, 0.0, 1.0);
    vec3 c = mix(skyBottom, skyTop, sqrt(up));
    // Stars come out when the sky is dark.
    if (skyTop.b < 0.45 && sight.y > 0.05) {
        vec2 at = sight.xz / (sight.y + 0.6) * 42.0, cell = floor(at);
        vec4 h = fract(sin(dot(cell, vec2(127.1, 311.7)) + vec4(0.0, 1.7, 4.1, 9.3)) * 43758.5453);
        float far = length(fract(at) - 0.2 - 0.6 * h.xy);
        c += step(0.55, h.z) * (0.35 + 0.65 * h.w) * smoothstep(0.09, 0.02, far) * vec3(0.85, 0.92, 1.0) * min(up * 2.0, 1.0);
    }
    finalColor = vec4(c, 1.0);
}
