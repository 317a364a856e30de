#ifdef PAINTED
// All of the sky on one picture, as a round mirror on the ground would show it.
in vec2 across;
vec3 worldAt;
#elif !defined(EASY)
in vec3 worldAt;              // the direction of sight
#endif
uniform vec3 skyTop;
uniform vec3 skyBottom;
uniform vec3 sunFrom;
uniform vec3 sunLight;
uniform float seconds;
out vec4 finalColor;
#ifdef EASY
in vec2 domeAt;
uniform sampler2D dome;
void main() { finalColor = vec4(texture(dome, domeAt).rgb, 1.0); }
#else
#use noise
void main() {
#ifdef PAINTED
    vec2 p = (across * 2.0 - 1.0) * 1.1;
    worldAt = vec3(2.0 * p.x, 1.0 - dot(p, p), 2.0 * p.y);
#endif
    vec3 sight = normalize(worldAt);
    float up = clamp(sight.y * 2.2, 0.0, 1.0);
    vec3 c = sqrt(mix(skyBottom * skyBottom, skyTop * skyTop, sqrt(up)));
    bool isNight = skyTop.b < 0.45;
    // Between the warm light below and the blue above an evening is pink, not grey.
    float blend = sqrt(up);
    c += 0.55 * blend * (1.0 - blend) * max(skyBottom.r - skyBottom.b, 0.0) * vec3(1.3, 0.1, 0.9);
    vec3 warm = sqrt(clamp(sunLight / max(sunLight.r, 0.01), 0.0, 1.0));
    float toSun = max(dot(sight, sunFrom), 0.0);
    // Thin high clouds, torn by the wind.
    if (sight.y > 0.02) {
        vec2 at = sight.xz / (sight.y + 0.18) * 1.7 + vec2(0.006, 0.002) * seconds;
        at += 0.35 * noise(at * 2.1);
        float wisps = noise(at * vec2(1.3, 3.4)) * 0.55 + noise(at * vec2(3.9, 8.7)) * 0.30 + noise(at * vec2(11.0, 19.0)) * 0.15;
        wisps = smoothstep(0.50, 0.86, wisps) * smoothstep(0.02, 0.22, sight.y);
        c = mix(c, isNight ? skyBottom * 1.15 : mix(vec3(1.0), warm, 0.35), wisps * (isNight ? 0.5 : 0.55));
    }
    // Only what shines by itself is white.
    c = min(c, 0.955);
    if (!isNight) {
        // Warm air towards the sun, its glow, and the disc itself.
        c = mix(c, warm * 0.955, 0.42 * pow(toSun, 3.0) * (1.0 - up) + 0.40 * pow(toSun, 24.0));
        c += warm * (0.35 * pow(toSun, 220.0) + smoothstep(0.9988, 0.9992, toSun));
    }
    // Stars come out when the sky is dark.
    if (isNight && sight.y > 0.05) {
        vec2 at = sight.xz / (sight.y + 0.6) * 42.0, cell = floor(at);
        vec4 h = fract(sin(dot(cell, vec2(127.1, 311.7)) + vec4(0.0, 1.7, 4.1, 9.3)) * 43758.5453);
        float far = length(fract(at) - 0.2 - 0.6 * h.xy);
        c += step(0.55, h.z) * (0.35 + 0.65 * h.w) * smoothstep(0.09, 0.02, far) * vec3(0.85, 0.92, 1.0) * min(up * 2.0, 1.0);
        // A moon that is not quite full.
        vec3 moon = normalize(vec3(0.42, 0.44, 0.80));
        float disc = smoothstep(0.99920, 0.99935, dot(sight, moon)) * (1.0 - 0.85 * smoothstep(0.99915, 0.9995, dot(sight, normalize(moon + vec3(-0.030, 0.018, 0.0)))));
        c += vec3(1.0, 0.97, 0.86) * (disc + 0.16 * pow(max(dot(sight, moon), 0.0), 300.0));
    }
    finalColor = vec4(c, 1.0);
}
#endif
