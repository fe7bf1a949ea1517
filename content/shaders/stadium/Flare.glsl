// Light that flickers: a shape, eaten away by noise that moves upwards with _LoopTime.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform sampler2D _MainTex;
uniform sampler2D _Noise;
uniform vec4 _Noise_ST;
uniform vec4 _Color;        // = 1 0.6 0.3 1
uniform float _MoveSpeed;  // = 1
uniform float _LoopTime;   // = 0

VARYING vec2 vUv;
VARYING vec2 vNoise;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    vNoise = aUv * _Noise_ST.xy + _Noise_ST.zw - vec2(0.0, _LoopTime * _MoveSpeed * _Noise_ST.y);
}
#else
void main() {
    vec4 shape = texture(_MainTex, vUv) * _Color.a;
    float light = clamp(texture(_Noise, vNoise).r * 1.5 + 0.5 - vUv.y, 0.0, 1.0);
    Show(vec4(shape.rgb * _Color.rgb * light, shape.a * light * 0.3));
}
#endif
