// Pictures that lose their colours: _EffectAmount 0 leaves them, 1 takes them all.
uniform float _EffectAmount;  // = 0

vec4 Effect(vec4 color, vec2 uv) {
    return vec4(mix(color.rgb, vec3(Brightness(color.rgb)), _EffectAmount), color.a);
}
#define EFFECT
#include "Sprite"
