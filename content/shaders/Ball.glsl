// A ball. The light on its relief is computed for each pixel.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform sampler2D _BumpMap;   // a normal map: (0.5, 0.5, 1) is flat, and so is white
uniform vec4 _Color;          // = 1 1 1 1
uniform vec4 _Diffuse;        // = 1 1 1 1   multiplied with the colour, for the weather
uniform vec4 _SpecularColor;  // = 0.25 0.25 0.25 0.3
uniform vec4 _RimColor;       // = 0.2 0.22 0.25 0

VARYING vec2 vUv;
VARYING vec3 vPosition;
VARYING vec3 vNormal;

#ifdef VERTEX
void main() {
    Place(vPosition, vNormal);
    Project(vPosition);
    vUv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
}
#else
void main() {
    vec3 normal = normalize(vNormal);
#if LEVEL > 1
    vec3 slope = texture(_BumpMap, vUv).xyz;
    // The directions in which the texture runs over the surface.
    vec3 dx = dFdx(vPosition), dy = dFdy(vPosition);
    vec2 ux = dFdx(vUv), uy = dFdy(vUv);
    float side = sign(ux.x * uy.y - ux.y * uy.x);
    if (slope.x < 0.99 && side != 0.0) {
        vec3 along = normalize(dx * uy.y - dy * ux.y), across = normalize(dy * ux.x - dx * uy.x);
        normal = normalize(normal + ((slope.x - 0.5) * along + (slope.y - 0.5) * across) * (2.0 * side));
    }
#endif
    vec3 toEye = ToEye(vPosition);
    vec3 sun = SunLight(normal) * Sunlit();
    float rim = 1.0 - max(dot(toEye, normal), 0.0);
    float shine = pow(max(dot(normalize(toEye + uSun.xyz), normal), 0.0), 4.0 + 96.0 * _SpecularColor.a);
    vec3 color = texture(_MainTex, vUv).rgb * _Color.rgb * _Diffuse.rgb * Exposed((AmbientLight(normal) + sun) * 1.35);
    Show(vec4(color + _SpecularColor.rgb * shine * sun + _RimColor.rgb * (rim * rim * rim), 1.0));
}
#endif
