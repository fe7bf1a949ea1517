// Turns the picture of a thing into an icon, with a dark outline like that of drawn icons. A frame with round corners
// cuts off what is too large for the picture. For blits.
uniform vec4 _EdgeColor;
uniform float _EdgeWidth;  // as a share of the picture

vec4 Effect(vec4 color, vec2 uv);
#define EFFECT
#include "Copy"

#ifndef VERTEX
float Inside(vec2 uv) {
    vec2 beyond = max(abs(uv - 0.5) - 0.33, 0.0);
    return 1.0 - smoothstep(0.140, 0.145, length(beyond));
}

vec4 Effect(vec4 color, vec2 uv) {
    color *= Inside(uv);
    float edge = 0.0;
    for (int i = 0; i < 12; ++i) {
        vec2 beside = uv + vec2(cos(float(i) * 0.5236), sin(float(i) * 0.5236)) * _EdgeWidth;
        edge = max(edge, texture(_MainTex, beside).a * Inside(beside));
    }
    return color + _EdgeColor * edge * (1.0 - color.a);
}
#endif
