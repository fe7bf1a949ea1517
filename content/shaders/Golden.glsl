// Turns a picture to gold, from one corner to the other as _Threshold goes from 0 to 1.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Color;       // = 1 1 1 1
uniform vec4 _GoldDark;    // = 0.45 0.27 0.05 1
uniform vec4 _GoldBright;  // = 1 0.85 0.4 1
uniform float _Threshold;  // = 0

VARYING vec2 vUv;
VARYING vec4 vColor;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec4 color = aColor * _Color;
    vUv = aUv;
    vColor = vec4(color.rgb * color.a, color.a);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * vColor;
    float light = dot(color.rgb, vec3(0.3, 0.59, 0.11));
    vec3 gold = mix(_GoldDark.rgb, _GoldBright.rgb, light) * color.a;
    float place = (vUv.x + vUv.y) * 0.5;
    float past = _Threshold * 1.2 - place;  // how far the edge has gone by
    float edge = _Threshold > 0.0 && _Threshold < 1.0 ? max(1.0 - abs(past - 0.05) * 20.0, 0.0) : 0.0;
    Show(vec4(mix(color.rgb, gold, clamp(past * 10.0, 0.0, 1.0)) + edge * 0.6 * color.a, color.a));
}
#endif
