// Colours a picture with a gradient, which can be moved, and turned around the picture's middle.
uniform sampler2D _AddedTex;
uniform vec4 _SpriteRect;  // = 0 0 1 1     x and y of the picture in its texture, 1 / width and 1 / height
uniform float _OffsetX;    // = 0
uniform float _OffsetY;    // = 0
uniform float _Angle;      // = 0           degrees

vec4 Effect(vec4 color, vec2 uv) {
    vec2 place = (uv - _SpriteRect.xy) * _SpriteRect.zw - 0.5 + vec2(_OffsetX, _OffsetY);
    float angle = radians(_Angle);
    vec4 over = texture(_AddedTex, vec2(place.x * cos(angle) + place.y * sin(angle) + 0.5, 0.5));
    return vec4(color.rgb * over.rgb, color.a * over.a);
}
#define EFFECT
#include "Sprite"
