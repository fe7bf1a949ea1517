// Cords as thick as they are or, from afar, one pixel and as faint as they would look. The unit of their texture's space
// is a metre. _AlphaBack thins them out for whoever looks from behind the goal line.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform vec4 _Color;        // = 1 1 1 1
uniform float _Mesh;        // = 0.17     metres from cord to cord
uniform float _Cord;        // = 0.017    their width
uniform vec4 _Veil;         // = 0.05 0.06 0.25 0.28   between them: it calms what lies behind the targets
uniform float _AlphaBack;   // = 1

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv / _Mesh;
    vLight = _Color.rgb * Exposed(uSky.rgb + uSunColor.rgb);  // round cords always turn a side to the light
}
#else
void main() {
    vec2 pixel = fwidth(vUv) * 1.2, width = vec2(_Cord / _Mesh), drawn = clamp(width, pixel, vec2(1.0));
    vec2 away = abs(fract(vUv + 0.5) - 0.5) - drawn * 0.5;
    vec2 cover = clamp(0.5 - away / pixel, 0.0, 1.0) * width / drawn;
    cover = mix(cover, width, smoothstep(0.25, 0.5, pixel));  // too dense to be told apart
    float cord = (cover.x + cover.y - cover.x * cover.y) * _Color.a;
    Show(mix(vec4(_Veil.rgb, 1.0) * _Veil.a, vec4(vLight, 1.0), cord) * (uEye.z < uWorld[3].z ? _AlphaBack : 1.0));
}
#endif
