// Paints a grey picture in up to three colours: red, green and blue of the mask say where each goes. For blits.
uniform sampler2D _Texture;
uniform sampler2D _ChannelMask;  // = black
uniform vec4 _Tint1;             // = 1 1 1 1
uniform vec4 _Tint2;             // = 1 1 1 1
uniform vec4 _Tint3;             // = 1 1 1 1

vec4 Effect(vec4 unused, vec2 uv) {
    vec4 color = texture(_Texture, uv);
    vec3 mask = texture(_ChannelMask, uv).rgb;
    vec3 tint = _Tint1.rgb * mask.r + _Tint2.rgb * mask.g + _Tint3.rgb * mask.b;
    return vec4(mix(color.rgb, tint * Brightness(color.rgb), min(mask.r + mask.g + mask.b, 1.0)), color.a);
}
#define EFFECT
#include "Copy"
