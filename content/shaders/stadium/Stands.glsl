// The stands: a picture and the colours of the model in the scene's light. At night they are outside of the
// floodlights, and some parts shine by themselves. Others include this with one of these defined:
//   OPEN    the picture has openings; needs a blending shader
//   GLARE   nothing but light, which is only there at night
//   SNOW    only there while it snows
uniform sampler2D _MainTex;
uniform vec4 _GlowLow;   // = 0 0 0 0      at night, in place of colour and light, at the picture's lower edge; a: how much
uniform vec4 _GlowHigh;  // = 0 0 0 0      and at its upper edge
uniform vec4 _Glaze;     // = 0.09 0.765 0.741 1      the stadium's colour, for all that is painted turquoise
uniform float _Night;
uniform float _Snow;
#include "parts/Air"

VARYING vec2 vUv;
VARYING vec3 vLight;

vec3 Glazed(vec3 color) {
    float turquoise = max(min(color.g, color.b) - color.r - abs(color.b - color.g), 0.0) / 0.627;
    return color + turquoise * (_Glaze.rgb - vec3(0.09, 0.765, 0.741));
}

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    // Stone and cloth also light each other, so that no side is dull.
    vec3 paint = mix(Glazed(aColor.rgb), vec3(1.05), _Snow * smoothstep(0.45, 0.8, normal.y) * step(9.3, position.y));
    vec3 lit = paint * Exposed(AmbientLight(normal) + uSky.rgb * 0.35 + SunLight(normal) * 1.3);
    vec4 glow = mix(_GlowLow, _GlowHigh, aUv.y);
    vLight = mix(lit, mix(lit * vec3(0.5, 0.54, 0.74), glow.rgb, glow.a), _Night);
    PutInAir(position, 1.0 - 0.45 * glow.a * _Night);
#ifdef FOG
    vFog = mix(vFog, 1.0, glow.a * _Night * 0.85);  // what glows shines through the haze
#endif
#ifdef GLARE
    if (_Night < 0.5) gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
#ifdef SNOW
    if (_Snow < 0.5) gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv, -0.4);
    color.rgb = Glazed(color.rgb);
#if defined(GLARE)
    oColor = vec4(color.rgb, 0.0);
#elif defined(OPEN)
    ShowInAir(vec4(color.rgb * vLight, color.a));
#else
    ShowInAir(vec4(color.rgb * vLight, 1.0));
#endif
}
#endif
