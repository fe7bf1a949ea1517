// Turns a picture to gold, from one corner to the other as _Threshold goes from 0 to 1.
uniform vec4 _GoldDark;    // = 0.45 0.27 0.05 1
uniform vec4 _GoldBright;  // = 1 0.85 0.4 1
uniform float _Threshold;  // = 0

vec4 Effect(vec4 color, vec2 uv) {
    vec3 gold = mix(_GoldDark.rgb, _GoldBright.rgb, Brightness(color.rgb / max(color.a, 0.001))) * color.a;
    float past = _Threshold * 1.2 - (uv.x + uv.y) * 0.5;  // how far the golden edge has moved past this pixel
    float edge = _Threshold > 0.0 && _Threshold < 1.0 ? max(1.0 - abs(past - 0.05) * 20.0, 0.0) : 0.0;
    return vec4(mix(color.rgb, gold, clamp(past * 10.0, 0.0, 1.0)) + edge * 0.6 * color.a, color.a);
}
#define EFFECT
#include "Sprite"
