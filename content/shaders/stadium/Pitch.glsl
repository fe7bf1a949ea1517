// The ground with the lines of a football pitch. The lines are computed from their measures, and so sharp from
// everywhere. The middle of the near goal line is where the object stands; the pitch lies towards its +z. Others
// include this with WET, SNOW or BLOSSOM defined.
#pragma queue 2400
uniform sampler2D _MainTex;  // the ground, in its colours
uniform vec4 _MainTex_ST;    // xy: how often the picture repeats in a metre
uniform sampler2D _Patches;  // noise: patches of some metres (red), and of a hand's size (green)
uniform sampler2D _Petals;
uniform vec4 _Lamps;         // = 9.25 17 -30.5 0     the two lamps behind the goal: x to both sides, height, z
uniform float _Night;

VARYING vec2 vPlace;
VARYING vec3 vLight;
VARYING vec3 vFromEye;
VARYING vec3 vPaint;  // of the lines: white, but blue on pale ground
VARYING float vTone;  // the average brightness of the picture

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vPlace = position.xz - uWorld[3].xz;
    vFromEye = position - uEye.xyz;
    vTone = Brightness(textureLod(_MainTex, vec2(0.5), 99.0).rgb);
    vPaint = vTone < 0.68 ? vec3(1.05) : vec3(0.1, 0.42, 0.9);
    vLight = Exposed(AmbientLight(normal) + SunLight(normal));
    vLight *= 1.0 - _Night * max(vTone - 0.62, 0.0);  // otherwise the lamps would turn pale ground white
}
#else
// How much of a pixel is covered by a band whose middle is `from` away.
vec3 Band(vec3 from, float halfWidth, vec3 pixel) {
    return clamp((from + halfWidth) / pixel + 0.5, 0.0, 1.0) - clamp((from - halfWidth) / pixel + 0.5, 0.0, 1.0);
}

// Metres to the nearest line along the pitch, to the nearest across it, and to the nearest curve.
vec3 FromLines(vec2 place, float fromSpot, float fromMiddle) {
    const float far = 99.0, end = 0.08;
    const vec3 widths = vec3(9.16, 20.16, 34.0), depths = vec3(5.5, 16.5, 52.5);
    vec3 along = abs(place.x - widths) + far * step(depths + end, vec3(place.y));
    vec3 across = abs(place.y - depths) + far * step(widths + end, vec3(place.x));
    float goalLine = abs(place.y) + far * step(34.0 + end, place.x);
    float arc = place.y > 16.5 ? abs(fromSpot - 9.15) : max(fromSpot - 0.05, 0.0);
    return vec3(min(min(along.x, along.y), along.z) + far * step(place.y, -end),
                min(min(across.x, across.y), min(across.z, goalLine)), min(arc, abs(fromMiddle - 9.15)));
}

// 1 in the middle of an oval, falling softly to 0 at its edge.
float Oval(vec2 from, vec2 size) {
    float inside = max(1.0 - dot(from / size, from / size), 0.0);
    return inside * inside;
}

void main() {
    vec2 place = vec2(abs(vPlace.x), 52.5 - abs(vPlace.y - 52.5));  // all quarters are the same
    vec2 pixel = fwidth(vPlace) + 0.004;
    vec2 spot = place - vec2(0.0, 11.0);
    float fromSpot = length(spot), fromMiddle = length(place - vec2(0.0, 52.5));
    vec3 fromLines = FromLines(place, fromSpot, fromMiddle);
    vec3 linePixel = vec3(pixel, fwidth(min(fromSpot, fromMiddle)) + 0.004);
    vec3 lines = Band(fromLines, 0.08, linePixel);

    vec3 ground = texture(_MainTex, -vPlace * _MainTex_ST.xy, -0.7).rgb;
    vec2 patches = texture(_Patches, vPlace * 0.07).rg - 0.5;
    float blades = Brightness(ground) - vTone;  // above 0 on their tips, below between them

    // Only what is green is mown: in stripes across, and fainter ones along.
    vec2 stripes = (abs(fract((vPlace + vec2(0.0, 0.917)) / 3.667) - 0.5) - 0.25) * 3.667;
    vec2 mown = clamp(stripes / (pixel + 0.05), -0.5, 0.5);
    float green = clamp((ground.g - max(ground.r, ground.b)) * 6.0, 0.0, 1.0);
    ground *= 1.04 + green * vec3(1.45, 1.0, 0.55) * (mown.x * 0.07 + mown.y * 0.19) + patches.x * vec3(0.2, 0.08, 0.0);

    // Trodden where the keeper stands, and around the spot.
    float trodden = Oval(place - vec2(0.0, 0.9), vec2(3.6, 2.2)) + Oval(spot - vec2(0.0, 0.2), vec2(0.8, 1.3)) * 0.8;
    ground = mix(ground, (vTone + blades) * vec3(1.32, 1.24, 0.7), clamp(green * trodden * (0.85 + patches.y * 1.3 - blades * 4.0), 0.0, 0.85));

#ifdef SNOW
    vec3 swept = Band(fromLines + patches.y * 0.25, 0.3, linePixel + 0.12);
    float snow = clamp(1.15 + patches.x * 1.3 + patches.y * 1.1 - blades * 3.0 - trodden * 0.7, 0.0, 1.0);
    snow *= 1.0 - 0.9 * max(max(swept.x, swept.y), swept.z);
    ground = mix(mix(ground, vec3(vTone + blades), 0.3) * 0.85, vec3(0.97, 1.0, 1.04) * (1.02 - 0.14 * _Night + patches.y * 0.12 + mown.y * 0.03), snow);
#endif
#ifdef WET
    ground *= mix(vec3(0.8, 0.74, 0.66), vec3(0.68, 0.84, 0.88), green);
#endif
    ground = mix(ground, vPaint + blades * 0.4, max(max(lines.x, lines.y), lines.z) * 0.94);
#ifdef BLOSSOM
    vec4 petals = texture(_Petals, vPlace * 0.4) * clamp(0.9 + patches.x * 4.0, 0.0, 1.0);
    ground = ground * (1.0 - petals.a) + petals.rgb * 1.1;
#endif

    // Ground near the camera is darker, which leads the eye to the goal. At night the lamps make rows of bright pools,
    // and the margins are dim.
    float near = clamp(length(vFromEye.xz) * 0.16, 0.0, 1.0);
    float margin = clamp(max(1.0 - place.y, place.x - 33.0) * 0.2, 0.0, 1.0);
    vec2 inPool = fract((place + vec2(4.5, 1.5)) / vec2(9.0, 7.5)) - 0.5;
    float pools = Oval(inPool, vec2(0.68)) * (1.0 - margin);
    vec3 lamps = vec3(0.76, 0.88, 1.0) + pools * vec3(0.56, 0.42, 0.2) - margin * vec3(0.34, 0.34, 0.24);
    ground *= vLight * mix(mix(vec3(0.88, 0.92, 0.95), vec3(1.03), near), lamps, _Night);

#ifdef WET
    // The flatter one looks at it, the more of the sky it mirrors, most of all in puddles; at night the lamps too.
    float grazing = 1.0 + normalize(vFromEye).y;
    float puddle = clamp((patches.x + patches.y * 0.35 + trodden * 0.2 - 0.1 - blades * 0.5) * 28.0, 0.0, 1.0);
    float sparkle = clamp(0.25 + blades * 5.0, 0.0, 1.0);
    vec3 mirrored = vec3(vPlace.x, 0.0, 0.0) + vFromEye * ((_Lamps.z - vPlace.y) / min(vFromEye.z, -0.01));
    float glint = Oval(vec2(abs(mirrored.x) - _Lamps.x, mirrored.y + _Lamps.y), vec2(5.0, 19.0)) * _Night;
    ground = mix(ground, uFogColor.rgb * 1.3 + _Night * 0.1, grazing * grazing * mix(sparkle * 0.6, 0.6, puddle));
    ground += vec3(0.7, 0.8, 0.9) * (glint * mix(0.12 + sparkle * 0.8, 0.7, puddle));
#endif
    Show(vec4(ground, 1.0));
}
#endif
