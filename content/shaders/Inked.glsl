// Colours a white picture, but not its outline of ink.
uniform vec4 _Ink;  // = 0 0 0 1

vec4 Effect(vec4 color, vec2 uv);
#define EFFECT
#include "Sprite"

#ifndef VERTEX
vec4 Effect(vec4 color, vec2 uv) {
    vec4 drawn = texture(_MainTex, uv);
    float ink = (drawn.a - drawn.r) / (1.0 - _Ink.r);
    return color + vec4((vColor.a - vColor.rgb) * _Ink.rgb * ink, 0.0);
}
#endif
