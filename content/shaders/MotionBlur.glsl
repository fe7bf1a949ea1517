// Copies a picture, blurred along the movements that MotionBlurObject has drawn. For blits.
uniform sampler2D _VelocityBuffer;  // = black
uniform float _BlurStrength;        // = 12
uniform float _Samples;             // = 4

#ifndef VERTEX
vec4 Effect(vec4 color, vec2 uv);
#endif
#define EFFECT
#include "Copy"

#ifndef VERTEX
vec4 Effect(vec4 color, vec2 uv) {
    vec4 velocity = texture(_VelocityBuffer, uv);
    vec2 way = (velocity.xy - 128.0 / 255.0) * 0.25 * velocity.a;
    float pixels = length(way * vec2(textureSize(_MainTex, 0)));
    way *= min(_BlurStrength / max(pixels, 0.001), 1.0);
    vec4 sum = vec4(0.0);
    for (float i = 0.5; i < _Samples; ++i) sum += textureLod(_MainTex, uv + way * (i / _Samples - 0.5), 0.0);
    return sum / _Samples;
}
#endif
