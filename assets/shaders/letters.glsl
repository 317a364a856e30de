// A row of lamps that spell a text: each cell shows the letter whose number it was given, out of one sheet with all of them.
in vec2 fragTexCoord;
in vec4 fragColor;
uniform sampler2D texture0;                 // eight times eight letters
uniform float _CharIndex[25];
out vec4 finalColor;

const vec2 LAMPS = vec2(9.0, 12.0);         // in a cell

void main() {
    float along = fragTexCoord.x * 25.0;
    float letter = _CharIndex[clamp(int(along), 0, 24)];
    vec2 at = vec2(fract(along), fragTexCoord.y) * LAMPS;
    vec2 lamp = (floor(at) + 0.5) / LAMPS;
    float lit = smoothstep(0.35, 0.6, texture(texture0, (vec2(mod(letter, 8.0), floor(letter / 8.0)) + lamp) / 8.0).a);
    float round = 1.0 - smoothstep(0.38, 0.52, length(fract(at) - 0.5));
    // Those that are out are glass, and a little of the light is all around.
    finalColor = fragColor * mix(0.10, 1.0, lit) * round + fragColor * vec4(1.0, 1.0, 1.0, 0.0) * lit * 0.25;
}
