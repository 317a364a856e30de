// The boards of a hall burn low while one looks at something else, but for the one that matters now.
uniform float low;            // 0: all are bright, 1: they only gleam
uniform vec4 chosen;          // the middle of the board that matters, and half its width
uniform float alight;         // how far it stands out
const float HalfRow = 2.3;

// As light adds up: all of them turn into one blue dusk, in which people and words stand out.
vec3 burning(vec3 light) {
    vec3 off = abs(worldAt - chosen.xyz);
    float here = max(off.x, off.z) < chosen.w - 0.03 && off.y < HalfRow ? alight : 0.0;
    float dim = low * (1.0 - here);
    return mix(light, vec3(0.018, 0.028, 0.095) + light * vec3(0.09, 0.10, 0.16), dim) * (1.0 + 0.25 * here * low);
}
