// Sparks, smoke, lines and trails: a texture times the colour of the vertices.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _TintColor;  // = 1 1 1 1
uniform float _Additive;  // = 0        1: only adds light
#ifdef WEATHER
uniform float _Near;  // = 1.6      metres from the eye within which they fade
#endif

VARYING vec2 vUv;
VARYING vec4 vColor;
#ifdef PITCH
VARYING float vHeight;  // above the ground
#endif
#ifdef MIST
VARYING float vRoom;  // in front of the wall behind the goal
#endif

#ifdef VERTEX
void main() {
    vec4 color = aColor * _TintColor;
    vUv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
    vec3 position, normal;
    Place(position, normal);
    Project(position);
#ifdef PITCH
    vHeight = position.y;
#endif
#ifdef MIST
    vRoom = position.z + 26.0;
#endif
#ifdef WEATHER
    color.rgb *= min(Exposed(uSky.rgb + uSunColor.rgb) * 1.1, 1.0);
    color.a *= smoothstep(_Near * 0.5, _Near, dot(uGaze.xyz, position) + uGaze.w);
#endif
    vColor = vec4(color.rgb * color.a, color.a);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * vColor;
#ifdef PITCH
    color *= smoothstep(0.0, 0.12, vHeight);
#endif
#ifdef MIST
    color *= smoothstep(0.0, 3.0, vRoom);
#endif
    Show(vec4(color.rgb, color.a * (1.0 - _Additive)));
}
#endif
