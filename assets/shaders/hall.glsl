// The boards of a hall burn low while one looks at something else, but for the one that matters now.
uniform float low;            // 0: all are bright, 1: they only gleam
uniform vec4 chosen;          // the middle of the board that matters, and half its width: below 0 on the side walls
uniform float alight;         // how far it stands out
const float HalfRow = 2.3;

// All of them turn into one blue dusk, in which people and words stand out. Takes and gives a colour of the screen: as light, what is bright would outshine the dusk until the end.
vec3 burning(vec3 seen) {
    vec3 off = abs(worldAt - chosen.xyz);
    vec2 wall = chosen.w < 0.0 ? off.zx : off.xz;
    float here = wall.x < abs(chosen.w) - 0.34 && wall.y < 0.6 && off.y < HalfRow ? alight : 0.0;
    return mix(seen, vec3(0.05, 0.07, 0.15) + seen * vec3(0.51, 0.52, 0.57), low * (1.0 - here)) * (1.0 + 0.12 * here * low);
}
