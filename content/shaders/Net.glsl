// Cords as thick as they are or, from afar, one pixel and as faint as they would look. The unit of their texture's space
// is a metre. _AlphaBack thins them out for whoever looks through the net.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform vec4 _Color;        // = 1 1 1 1
uniform float _Mesh;        // = 0.15     metres from cord to cord
uniform float _Cord;        // = 0.014    their width
uniform float _AlphaBack;   // = 1

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv / _Mesh;
    if (dot(normal, ToEye(position)) < 0.0) normal = -normal;
    vLight = _Color.rgb * Exposed(AmbientLight(normal) + SunLight(normal));
}
#else
void main() {
    vec2 pixel = fwidth(vUv), width = vec2(_Cord / _Mesh), drawn = clamp(width, pixel, vec2(1.0));
    vec2 away = abs(fract(vUv + 0.5) - 0.5) - drawn * 0.5;
    vec2 cover = clamp(0.5 - away / pixel, 0.0, 1.0) * width / drawn;
    float alpha = max(cover.x, cover.y) * _Color.a * _AlphaBack;
    Show(vec4(vLight * alpha, alpha));
}
#endif
