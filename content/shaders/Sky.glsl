// Behind everything: a soft gradient of three colours, and a glow around the sun.
#pragma queue Background
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform vec4 _UpColor;       // = 0.25 0.55 0.9 1
uniform vec4 _HorizonColor;  // = 0.75 0.88 0.97 1
uniform vec4 _GroundColor;   // = 0.45 0.55 0.45 1
uniform vec4 _GlowColor;     // = 0.2 0.18 0.1 1

VARYING vec3 vWay;

#ifdef VERTEX
void main() {
    gl_Position = vec4(aUv, 1.0, 1.0);
    vWay = aPosition;
}
#else
void main() {
    vec3 way = normalize(vWay);
    vec3 color = mix(_HorizonColor.rgb, way.y > 0.0 ? _UpColor.rgb : _GroundColor.rgb, min(abs(way.y) * 2.0, 1.0));
    float glow = max(dot(way, uSun.xyz), 0.0);
    glow *= glow;
    oColor = vec4(color + _GlowColor.rgb * (glow * glow), 1.0);
}
#endif
