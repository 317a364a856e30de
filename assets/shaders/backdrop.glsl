in vec2 across;               // from the lower left corner of the view
uniform sampler2D picture;
uniform vec2 pixel;
out vec4 finalColor;
void main() {
    // Four looks between the pixels, weighed as a cubic spline: soft, and no pixel shows its corners.
    vec2 at = across / pixel - 0.5, first = floor(at), f = at - first, g = 1.0 - f;
    vec2 w0 = g * g * g / 6.0, w1 = (4.0 - 3.0 * f * f * (2.0 - f)) / 6.0, w3 = f * f * f / 6.0, w2 = 1.0 - w0 - w1 - w3;
    vec2 low = w0 + w1, high = w2 + w3;
    vec2 a = (first - 0.5 + w1 / low) * pixel, b = (first + 1.5 + w3 / high) * pixel;
    finalColor = vec4(low.y * (low.x * texture(picture, a).rgb + high.x * texture(picture, vec2(b.x, a.y)).rgb)
        + high.y * (low.x * texture(picture, vec2(a.x, b.y)).rgb + high.x * texture(picture, b).rgb), 1.0);
}
