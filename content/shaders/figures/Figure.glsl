// People and what they wear. Light wraps softly around them. Where little light arrives, in folds and on the far side,
// they take on _ShadeColor instead of turning grey. The opacity of a vertex's colour tells how much light can reach it.
// Others include this with:
//   WRITING   a third picture over a part of the surface
//   EYELIDS   lids that close over the eyes of the print
//   SHEER     only the texture, as opaque as it is drawn
uniform sampler2D _Texture;
uniform sampler2D _Print;     // over the tinted texture, in its own colours
uniform vec4 _Color;          // = 1 1 1 1
uniform vec4 _SpecularColor;  // = 0 0 0 0      a: how sharp, 0 to 1
uniform vec4 _ShadeColor;     // = 0.5 0.5 0.68 1
uniform vec4 _RimColor;       // = 0.4 0.44 0.5 1
uniform float _Occlusion;     // = 1      how much it counts that little light can reach a vertex
#ifdef WRITING
uniform sampler2D _Writing;
uniform vec4 _WritingArea;  // = 0 0 1 1      its lower left corner and its size in the other pictures
#endif
#ifdef EYELIDS
uniform float _Shut;  // = 0      1: the eyes are closed
#endif

VARYING vec2 vUv;
VARYING vec3 vLight;
VARYING vec4 vShine;  // the rim; w: how much of a highlight there can be
VARYING vec3 vOff;    // 0 where the normal mirrors the light into the camera

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    vec3 toEye = ToEye(position);
    // Part of the sunlight comes from the direction of the camera, so that nobody is a flat shadow against the light.
    vec3 key = normalize(uSun.xyz + toEye * (0.45 + max(-dot(uSun.xyz, toEye), 0.0)));
    float lit = smoothstep(-0.3, 0.95, dot(normal, key));
    float open = mix(1.0, aColor.a, _Occlusion);
    vec3 light = AmbientLight(normal) + PointLight(position, normal) + uSunColor.rgb * (0.3 + 0.8 * lit);
    vLight = aColor.rgb * Exposed(light) * mix(_ShadeColor.rgb, vec3(1.08), open * (0.4 + 0.6 * lit)) *
             (0.6 + 0.4 * open);
    float rim = smoothstep(0.45, 1.0, 1.0 - dot(toEye, normal)) * (0.6 + 0.4 * normal.y);
    vec3 around = Exposed(uSky.rgb + uSunColor.rgb);
    vShine = vec4(_RimColor.rgb * around * rim, Brightness(around)) * open * open;
    vOff = (normal - normalize(toEye + key)) * (1.5 + 6.0 * _SpecularColor.a);
}
#elif defined(SHEER)
void main() {
    Show(texture(_Texture, vUv) * vec4(_Color.rgb * vLight, 1.0));
}
#else
void main() {
    vec4 print = texture(_Print, vUv, -0.7);
#ifdef EYELIDS
    // In millimetres from the middle of an eye. The lid has the colour of the skin below the brow, and lashes
    // at its edge.
    vec2 eye = vec2(abs(vUv.x - 0.5), vUv.y) * 256.0 - vec2(45.0, 157.0);
    if (_Shut > 0.0 && abs(eye.x) < 34.0 && eye.y < 20.0) {
        float above = eye.y - mix(20.0, min(eye.x * eye.x / 60.0, 9.0) - 16.0, _Shut);
        float lashes = (1.0 - smoothstep(2.5, 4.5, above)) * (1.0 - smoothstep(20.0, 25.0, abs(eye.x)));
        vec4 lid = mix(textureLod(_Print, vec2(vUv.x, 177.0 / 256.0), 0.0), vec4(0.14, 0.07, 0.05, 1.0), lashes);
        print = mix(print, lid, smoothstep(-1.0, 0.5, above));
    }
#endif
    vec3 color = texture(_Texture, vUv).rgb * _Color.rgb * (1.0 - print.a) + print.rgb;
#ifdef WRITING
    vec4 writing = texture(_Writing, (vUv - _WritingArea.xy) / _WritingArea.zw);
    color = color * (1.0 - writing.a) + writing.rgb;
#endif
    float shine = max(1.0 - dot(vOff, vOff), 0.0);
    vec3 gloss = vShine.rgb + _SpecularColor.rgb * (shine * shine * vShine.w);
    Show(vec4(color * vLight + gloss * (0.45 + 0.55 * color), 1.0));
}
#endif
