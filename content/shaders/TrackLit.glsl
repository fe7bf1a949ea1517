// A colour in the light of a track's probes (tracks/graph/TrackDataIBL.h), or in even light where there are none.
uniform vec4 _Color;  // = 1 1 1 1
uniform vec4 _IBL_SHAr;
uniform vec4 _IBL_SHAg;
uniform vec4 _IBL_SHAb;
uniform vec4 _IBL_SHBr;
uniform vec4 _IBL_SHBg;
uniform vec4 _IBL_SHBb;
uniform vec4 _IBL_SHC;
uniform float _IBL_SHFactor;

VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec4 linear = vec4(normal, 1.0), square = normal.xyzz * normal.yzzx;
    vec3 probe = vec3(dot(_IBL_SHAr, linear), dot(_IBL_SHAg, linear), dot(_IBL_SHAb, linear)) +
                 vec3(dot(_IBL_SHBr, square), dot(_IBL_SHBg, square), dot(_IBL_SHBb, square)) +
                 _IBL_SHC.rgb * (normal.x * normal.x - normal.y * normal.y);
    vLight = mix(vec3(0.7 + 0.3 * normal.y), probe, _IBL_SHFactor);
}
#else
void main() { Show(vec4(_Color.rgb * vLight, 1.0)); }
#endif
