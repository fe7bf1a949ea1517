// The cloth of a bag, lit as the drawings are: from the upper left, with one shaded side. Its picture is projected onto
// it from the front. A zip runs along its top, and light comes out where the zip is open.
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Window;  // = 0 0 1 1      what the picture covers of the model: left, bottom, width, height
uniform vec4 _Mouth;   // = 0 9 0 0      of the zip: half its length, the height above which it lies, its z, how wide it opens
uniform float _Zip;    // = 0      share of its length that is open
uniform float _Gape;   // = 0      0 to 1: how far the sides are apart

VARYING vec3 vOwn;
VARYING vec3 vNormal;
VARYING vec3 vColor;

#ifdef VERTEX

void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vOwn = aPosition;
    vNormal = normal;
    vColor = aColor.rgb;
}

#else

const vec3 kInk = vec3(0.11, 0.1, 0.32);

float Below(float edge, float value) { return 1.0 - smoothstep(edge - 0.003, edge + 0.003, value); }

void main() {
    vec3 color = texture(_MainTex, (vOwn.xy - _Window.xy) / _Window.zw).rgb * vColor;

    float open = clamp((vOwn.x + _Mouth.x) / max(2.0 * _Mouth.x * _Zip, 1e-4), 0.0, 1.0);
    float width = _Mouth.w * mix(0.34, 1.0, _Gape) * min(_Zip * 4.0, 1.0) * pow(max(sin(open * 3.1416), 0.0), 0.7);
    float away = length(vec2(max(abs(vOwn.x) - _Mouth.x, 0.0), vOwn.z - _Mouth.z)) - width;  // from the teeth
    float onTop = step(_Mouth.y, vOwn.y);
    float tooth = smoothstep(-0.5, -0.2, sin(vOwn.x * 170.0 + sign(vOwn.z - _Mouth.z) * 1.57));
    color = mix(color, kInk, onTop * Below(0.045, away));
    color = mix(color, vec3(1.0, 0.9, 0.6), onTop * Below(0.024, away) * tooth);

    vec3 normal = normalize(vNormal);
    float light = dot(normal, vec3(-0.48, 0.62, -0.62));
    color *= mix(vec3(0.72, 0.6, 0.8), vec3(1.0), smoothstep(0.12, 0.3, light)) * (0.88 + 0.14 * light);
    color += 0.2 * smoothstep(0.955, 0.97, light);
    color += vec3(0.1, 0.3, 0.4) * pow(1.0 - abs(normal.z), 3.0) * max(normal.x, 0.0);

    float inside = onTop * step(0.002, width);
    color += vec3(0.6, 0.5, 0.25) * _Gape * inside * (1.0 - smoothstep(0.0, 0.16, away)) * min(width * 12.0, 1.0);
    vec3 glow = mix(vec3(1.0, 0.8, 0.3), vec3(1.0), clamp(-away / 0.05, 0.0, 1.0));
    Show(vec4(mix(color, glow, inside * Below(0.0, away)), 1.0));
}

#endif
