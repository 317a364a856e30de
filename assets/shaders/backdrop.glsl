in vec2 across;               // from the lower left corner of the view
uniform sampler2D picture;
uniform vec2 pixel;
out vec4 finalColor;
void main() {
    // Nine looks between the pixels: wide and soft.
    vec3 c = texture(picture, across).rgb * 0.2;
    for (int i = 0; i < 4; i++) {
        vec2 way = vec2(i < 2 ? 1.0 : -1.0, (i & 1) == 0 ? 1.0 : -1.0) * pixel;
        c += texture(picture, across + way * vec2(1.5, 0.7)).rgb * 0.11 + texture(picture, across + way * vec2(0.7, 1.9)).rgb * 0.09;
    }
    finalColor = vec4(c, 1.0);
}
