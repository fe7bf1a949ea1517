// Solid things in the scene's light. Light is computed for each vertex, shadows for each pixel. Others include this
// with some of these defined:
//   FADES     _Alpha is the opacity; needs a blending shader
//   CUT       nothing shows where the texture is less than half opaque
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;          // = 1 1 1 1
uniform vec4 _Diffuse;        // = 1 1 1 1      multiplied with the colour, for what darkens or glows for a while
uniform vec4 _SpecularColor;  // = 0 0 0 0      a: how sharp, 0 to 1
uniform vec4 _RimColor;       // = 0 0 0 0      along the outline, as if lit from behind
uniform vec4 _Emission;       // = 0 0 0 0
#ifdef FADES
uniform float _Alpha;  // = 1
#endif

VARYING vec2 vUv;
VARYING vec3 vLit;
#ifdef SHADOWS
VARYING vec3 vShaded;
#endif
#if LEVEL > 1
VARYING vec3 vShine;
#endif

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
    vec3 color = aColor.rgb * _Color.rgb * _Diffuse.rgb;
    vec3 steady = AmbientLight(normal) + PointLight(position, normal);
    vLit = color * Exposed(steady + SunLight(normal)) + _Emission.rgb;
#ifdef SHADOWS
    vShaded = color * Exposed(steady) + _Emission.rgb;
#endif
    vec3 toEye = ToEye(position);
#if LEVEL > 1
    float rim = 1.0 - max(dot(toEye, normal), 0.0);
    float shine = max(dot(normalize(toEye + uSun.xyz), normal), 0.0);
    vShine = _SpecularColor.rgb * uSunColor.rgb * pow(shine, 4.0 + 96.0 * _SpecularColor.a) +
             _RimColor.rgb * (rim * rim * rim);
#endif
}
#else
void main() {
#ifdef SHADOWS
    vec3 light = mix(vShaded, vLit, Sunlit());
#else
    vec3 light = vLit;
#endif
    vec4 surface = texture(_MainTex, vUv);
#ifdef CUT
    if (surface.a < 0.5) discard;
    surface.rgb /= surface.a;
#endif
    vec3 color = surface.rgb * light;
#if LEVEL > 1
    color += vShine;
#endif
#ifdef FADES
    Show(vec4(color, surface.a) * _Alpha);
#else
    Show(vec4(color, 1.0));
#endif
}
#endif
