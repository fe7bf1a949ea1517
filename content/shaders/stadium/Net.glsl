// The cords of a net. Far away they are one pixel wide, and fainter instead of thinner. A unit of their texture
// coordinates is a metre. From behind the goal line they are fine threads with the opacity _AlphaBack, which fade out
// in the middle of the view and where they get too dense.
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
VARYING vec3 vOnScreen;  // x and y over z: -1 to 1

bool IsFromBehind() { return _AlphaBack < 1.0 && uGaze.z > 0.0; }

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv / _Mesh * (IsFromBehind() ? 1.5 : 1.0);
    vOnScreen = gl_Position.xyw;
    vLight = _Color.rgb * Exposed(uSky.rgb + uSunColor.rgb);  // the same on all sides, as cords are round
}
#else
void main() {
    bool behind = IsFromBehind();
    vec2 pixel = clamp(fwidth(vUv) * 1.2, 1e-4, 1.0), width = vec2(_Cord / _Mesh);
    if (behind) width = min(width, pixel);
    vec2 drawn = max(width, pixel), away = abs(fract(vUv + 0.5) - 0.5) - drawn * 0.5;
    vec2 cover = clamp(0.5 - away / pixel, 0.0, 1.0) * width / drawn;
    cover = mix(cover, width, smoothstep(0.25, 0.5, pixel));  // where they are too dense to be told apart
    float cord = (cover.x + cover.y - cover.x * cover.y) * _Color.a;
    if (behind) {
        vec2 aside = vOnScreen.xy / vOnScreen.z * vec2(0.85, 1.1) - vec2(0.0, 0.1);
        cord *= _AlphaBack * min(0.2 + 2.6 * dot(aside, aside), 2.2) * (1.0 - smoothstep(0.05, 0.13, max(pixel.x, pixel.y)));
    }
    Show(mix(vec4(_Veil.rgb, 1.0) * (behind ? 0.0 : _Veil.a), vec4(vLight, 1.0), cord));
}
#endif
