// Light and air of the place, for both kinds of shaders. All colours here are light, as it adds up: square a colour to get its light.
uniform vec3 eye;
uniform vec3 sunFrom;         // towards the sun
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 groundLight;
uniform vec4 haze;            // its light, and how much at most
uniform vec2 hazeReach;       // where it begins, and one through how far it grows

vec3 around(vec3 n) { return mix(groundLight, skyLight, n.y * 0.5 + 0.5); }

// Plain matter without gleam or shadows.
vec3 plainLight(vec3 colour, vec3 n, float openness) {
    float toSun = dot(n, sunFrom), wrap = clamp(toSun * 0.5 + 0.5, 0.0, 1.0);
    wrap *= sqrt(wrap);
    return colour * (sunLight * (wrap * (0.3 + 0.7 * smoothstep(-0.35, 0.25, toSun)) * (0.7 + 0.3 * openness)) + around(n) * openness) * (0.78 + 0.22 * openness);
}

// Skin stays warm in a cold light, for the light has been inside it: where it ends one sees red, and never grey. In a bright light it stays as rosy as it is.
vec3 warmSkin(vec3 colour, vec3 lit, vec3 n) {
    float bright = dot(lit, vec3(0.35, 0.50, 0.15)) / max(dot(colour, vec3(0.35, 0.50, 0.15)), 0.01), ends = (dot(n, sunFrom) - 0.05) * 2.6;
    vec3 skin = mix(lit, colour * bright * vec3(1.12, 0.97, 0.88), 0.6) + colour * sunLight * vec3(0.24, 0.045, 0.02) * max(0.0, 1.0 - ends * ends);
    float most = max(skin.r, skin.g);
    return skin * (min(most, 0.85) + 0.42 * max(0.0, most - 0.85)) / max(most, 0.01);
}

vec3 air(vec3 light, vec3 at, float share) {
    return mix(light, haze.rgb, clamp((distance(eye, at) - hazeReach.x) * hazeReach.y, 0.0, 1.0) * haze.a * share);
}
