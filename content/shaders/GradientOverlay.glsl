// Runs a row of colours over a picture, moved and turned around its middle.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform sampler2D _AddedTex;
uniform vec4 _SpriteRect;  // = 0 0 1 1     x and y of the picture in its texture, 1 / width and 1 / height
uniform float _OffsetX;  // = 0
uniform float _OffsetY;  // = 0
uniform float _Angle;    // = 0       degrees

VARYING vec2 vUv;
VARYING vec4 vColor;
VARYING float vAlong;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    vColor = vec4(aColor.rgb * aColor.a, aColor.a);
    vec2 place = (aUv - _SpriteRect.xy) * _SpriteRect.zw - 0.5 + vec2(_OffsetX, _OffsetY);
    float angle = radians(_Angle);
    vAlong = place.x * cos(angle) + place.y * sin(angle) + 0.5;
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * vColor;
    vec4 over = texture(_AddedTex, vec2(vAlong, 0.5));
    Show(vec4(color.rgb * over.rgb, color.a * over.a));
}
#endif
