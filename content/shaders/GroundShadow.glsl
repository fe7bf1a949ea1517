// Darkens the ground by a picture that is white where no shadow falls. Under floodlights the same shadow is laid down
// twice more, turned about the caster's foot.
#pragma queue 2460
#pragma blend Multiply
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Foot;    // = 0.5 0.5 1 0          xy: its place on the picture; z: how much longer than wide that lies
uniform vec4 _Shadow;  // = 0.42 0.55 0.67 1
uniform float _Night;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
}
#else
float Dark(vec2 uv) { return 1.0 - textureLod(_MainTex, uv, 0.0).r; }

void main() {
    vec2 stretch = vec2(1.0, _Foot.z), fromFoot = (vUv - _Foot.xy) * stretch;
    vec2 soft = vec2(0.9, 0.45) / float(textureSize(_MainTex, 0).x), turned = vec2(-soft.y, soft.x);
    float dark = (Dark(vUv + soft) + Dark(vUv - soft) + Dark(vUv + turned) + Dark(vUv - turned)) * 0.25;
    if (_Night > 0.5) {
        vec2 aside = vec2(-fromFoot.y, fromFoot.x) * 0.87, back = fromFoot * -0.5;
        float others = Dark(_Foot.xy + (back + aside) / stretch) + Dark(_Foot.xy + (back - aside) / stretch);
        vec2 edge = 0.5 - abs(vUv - 0.5);
        dark = min(dark * 0.62 + others * 0.42 * min(min(edge.x, edge.y) * 10.0, 1.0), 1.0);
    }
    oColor = vec4(mix(vec3(1.0), _Shadow.rgb, dark), 1.0);
}
#endif
