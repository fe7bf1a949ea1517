// Lays a badge or a pattern over what a texture shows already. For blits.
uniform vec4 _Color;          // = 1 1 1 1
uniform vec4 _SpecularColor;  // = 0 0 0 0

vec4 Effect(vec4 color, vec2 uv) {
    color *= _Color.a;
    return vec4(color.rgb * _Color.rgb + _SpecularColor.rgb * color.a, color.a);
}
#define EFFECT
#include "Copy"
#pragma blend Alpha
