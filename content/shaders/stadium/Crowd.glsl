// People in the stands, each an upright picture that faces the camera. The texture has several tiles below each other,
// each with all the people; _Frame is the tile that shows. CrowdSeating makes the model: the position is a person's
// feet, the normal leads to a corner in metres (z: which edge of the picture), uv is his place in the tile, and alpha
// sets his rhythm and how high he hops.
#pragma queue Transparent
#pragma blend Alpha
#pragma depth Test
#pragma cull Off
uniform sampler2D _MainTex;
uniform vec4 _Sheet;     // people across and down in a tile; tiles; how many of these, from the first, show them seated
uniform vec4 _Seated;    // = 1 1 0 0     share of the picture's width and height that a seated person needs
uniform float _Frame;    // = 0
uniform vec4 _Calm;      // around this point people fade into _Shade, so that the goal stands out; w: how much
uniform vec4 _CalmSize;  // = 1 1 1 0
uniform vec4 _Shade;
uniform float _Night;
#include "parts/Air"

VARYING vec2 vUv;
VARYING vec4 vLight;  // a: share of _Shade

#ifdef VERTEX
void main() {
    float frame = floor(_Frame + 0.5), temper = aColor.a, top = step(0.01, aNormal.y);
    bool seated = frame < _Sheet.w;
    vec2 needed = seated ? _Seated.xy : vec2(1.0);
    vec2 corner = aNormal.xy * needed;
    vUv = (vec2(aUv.x + 0.5 + aNormal.z * needed.x, aUv.y + top * needed.y + (_Sheet.z - 1.0 - frame) * _Sheet.y)) /
          vec2(_Sheet.x, _Sheet.y * _Sheet.z);

    // Everybody has a rhythm of his own: he sways while he sits, and hops while he stands.
    float beat = uTime.x * (0.8 + 0.5 * fract(temper * 17.0)) + temper * 40.0;
    corner.x += top * sin(beat * 1.3) * 0.035;
    if (!seated) corner.y += abs(sin(beat * 5.0)) * 0.13 * temper;

    vec3 feet = (uWorld * vec4(aPosition, 1.0)).xyz, toEye = ToEye(feet);
    vec2 aside = normalize(vec2(-toEye.z, toEye.x)) * corner.x;
    vec3 position = feet + vec3(aside.x, corner.y, aside.y);
    Project(position);
    // The air hides people less when they stand up.
    float risen = clamp((frame + 1.0 - _Sheet.w) / 3.0, 0.0, 1.0);
    PutInAir(position, mix(1.05, 0.15, risen));
#ifdef FOG
    vFog = mix(vFog, 1.0, _Night * 0.4);  // less haze: they sit among the lamps
#endif

    vec3 light = Exposed(uEquator.rgb + uSky.rgb * 0.35 + uSunColor.rgb) * mix(vec3(1.0), vec3(0.9, 0.86, 0.9), _Night);
    float calm = _Calm.w * (1.0 - 0.6 * risen) * (1.0 - smoothstep(0.55, 1.0, length((feet - _Calm.xyz) / _CalmSize.xyz)));
    // Legs are in the shade of the row in front.
    float shade = mix(calm, 1.0, mix(0.6, seated ? -0.45 : -0.8, top));
    vLight = vec4(aColor.rgb * light, shade);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv, -0.5);
    color.rgb *= 1.0 + 0.7 * (color.a - max(color.r, max(color.g, color.b)));  // or dark clothes would look muddy
    ShowInAir(vec4(mix(color.rgb, _Shade.rgb * color.a, max(vLight.a, 0.0)) * vLight.rgb, color.a));
}
#endif
