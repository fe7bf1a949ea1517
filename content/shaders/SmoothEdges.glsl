// Copies a picture, and blurs its hard edges along their direction. For blits.
#pragma queue Overlay
#pragma cull Off
#pragma depth Off
#pragma fog Off
uniform sampler2D _MainTex;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    Project(aPosition);
    vUv = aUv;
}
#else
#ifdef OVER
float Tone(vec4 color) { return color.r * 0.4 + color.g * 0.4 + color.a * 0.4; }
#else
// Red counts a lot, so that the edge between a red shirt and the grass is found.
float Tone(vec4 color) { return color.r * 0.55 + color.g * 0.45; }
#endif
float At(int x, int y) {
    ivec2 place = clamp(ivec2(gl_FragCoord.xy) + ivec2(x, y), ivec2(0), textureSize(_MainTex, 0) - 1);
    return Tone(texelFetch(_MainTex, place, 0));
}

void main() {
    vec4 color = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
    float rising = At(1, 1) - At(-1, -1), falling = At(1, -1) - At(-1, 1);
    vec2 along = vec2(falling - rising, rising + falling);
    float contrast = max(abs(along.x), abs(along.y));
    // The closer an edge is to horizontal or vertical, the longer its steps.
    float reach = 1.5 - 0.9 * min(abs(along.x), abs(along.y)) / (contrast + 0.01);
    vec2 way = along * (reach / (contrast + 0.01)) / vec2(textureSize(_MainTex, 0));
    vec4 one = textureLod(_MainTex, vUv + way, 0.0), other = textureLod(_MainTex, vUv - way, 0.0);
    // Soft edges stay as they are. Small spots such as eyes, which differ from both sides, are blurred very little.
    float toOne = Tone(one - color), toOther = Tone(other - color);
    float speck = toOne * toOther > 0.0 ? min(abs(toOne), abs(toOther)) : 0.0;
    oColor = mix(color, (one + other) * 0.5, clamp(contrast * 6.0 - 0.5, 0.0, 0.75) * max(1.0 - speck * 3.0, 0.5));
}
#endif
