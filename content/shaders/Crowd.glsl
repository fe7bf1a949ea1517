// People in the stands: one of the pictures of a sheet, which are counted from the upper left.
#pragma queue AlphaTest
#pragma cull Off
uniform sampler2D _MainTex;
uniform vec4 _Color;   // = 1 1 1 1
uniform vec4 _Tiles;   // = 4 4 0 0     pictures across and down
uniform float _Frame;  // = 0

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    float frame = floor(_Frame + 0.5);
    vec2 tile = vec2(mod(frame, _Tiles.x), _Tiles.y - 1.0 - mod(floor(frame / _Tiles.x), _Tiles.y));
    vUv = (tile + aUv) / _Tiles.xy;
    vLight = aColor.rgb * _Color.rgb * Exposed(uEquator.rgb + uSunColor.rgb * 0.5);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv);
    if (color.a < 0.5) discard;
    Show(vec4(color.rgb / color.a * vLight, 1.0));
}
#endif
