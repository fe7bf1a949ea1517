// A white picture in another colour, whose edge stays ink.
vec4 Effect(vec4 color, vec2 uv);
#define EFFECT
#include "Sprite"

#ifndef VERTEX
vec4 Effect(vec4 color, vec2 uv) {
    const vec3 kInk = vec3(0.11, 0.102, 0.322);
    vec4 drawn = texture(_MainTex, uv);
    float ink = (drawn.a - drawn.r) / (1.0 - kInk.r);
    return color + vec4((vColor.a - vColor.rgb) * kInk * ink, 0.0);
}
#endif
