#include "tools/figures/Solids.h"

#include <algorithm>

namespace figures {

namespace {

using Row = std::vector<float>;

// A smooth curve through the rows of a table, with `steps` rows for each of them.
std::vector<Row> Curve(const std::vector<float>& table, int columns, int steps) {
    int last = static_cast<int>(table.size()) / columns - 1;
    std::vector<Row> rows;
    for (int i = 0; i <= last * steps; ++i) {
        int from = std::min(i / steps, last - 1);
        float t = static_cast<float>(i - from * steps) / steps;
        Row& row = rows.emplace_back();
        for (int column = 0; column < columns; ++column) {
            auto at = [&](int index) { return table[index * columns + column]; };
            float b = at(from), c = at(from + 1);
            float a = from > 0 ? at(from - 1) : 2 * b - c, d = from + 1 < last ? at(from + 2) : 2 * c - b;
            row.push_back(b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))));
        }
    }
    return rows;
}

Solid Ball(const Vector3& radii) {
    Vector3 inverse{1 / radii.x, 1 / radii.y, 1 / radii.z};
    auto distance = [=](const Vector3& p) {
        float out = (p * inverse).Length(), slope = (p * inverse * inverse).Length();
        return slope > 0 ? out * (out - 1) / slope : -radii.x;
    };
    return {distance, {}, std::max({radii.x, radii.y, radii.z})};
}

Solid Box(const Vector3& half, float round) {
    auto distance = [=](const Vector3& p) {
        Vector3 q = Vector3{std::abs(p.x), std::abs(p.y), std::abs(p.z)} - half + Vector3::One() * round;
        Vector3 outside{std::max(q.x, 0.0f), std::max(q.y, 0.0f), std::max(q.z, 0.0f)};
        return outside.Length() + std::min(std::max({q.x, q.y, q.z}), 0.0f) - round;
    };
    return {distance, {}, half.Length()};
}

Solid Ring(float radius, float width, float height) {
    auto distance = [=](const Vector3& p) {
        float out = Vector2(p.x, p.z).Length() - radius;
        return Vector2(out, std::max(std::abs(p.y) - (height - width), 0.0f)).Length() - width;
    };
    return {distance, {}, radius + width + height};
}

// A tube with closed ends. Its texture is the picture's left half, from top to bottom, with the ridge in the middle.
Surface Strand(std::vector<Row> rows, float flat) {
    constexpr Vector2 kAround[] = {{0, -0.8f},     {-1, -0.1f}, {-0.62f, 0.62f}, {0, 1},
                                   {0.62f, 0.62f}, {1, -0.1f},  {0, -0.8f}};
    constexpr int kCount = std::size(kAround);
    auto place = [&](int i) {
        const Row& row = rows[Clamp(i, 0, static_cast<int>(rows.size()) - 1)];
        return Vector3{row[0], row[1], row[2]};
    };
    Surface tube;
    for (int ring = -1, last = static_cast<int>(rows.size()); ring <= last; ++ring) {
        int i = Clamp(ring, 0, last - 1);
        Vector3 way = (place(i + 1) - place(i - 1)).Normalized(), end = way * static_cast<float>(ring - i);
        Vector3 side = flat < 1 ? Cross(place(i), way).Normalized() : ProjectOnPlane({1, 0, 0}, way).Normalized();
        Vector3 up = Cross(way, side);
        for (int n = 0; n < kCount; ++n) {
            Vector3 out = ring == i ? side * kAround[n].x + up * (kAround[n].y * flat) : end * flat;
            Vector3 normal = (side * (kAround[n].x * flat) + up * kAround[n].y + end).Normalized();
            tube.points.push_back(
                {place(i) + out * rows[i][3], normal, {0.45f * n / (kCount - 1), 1 - 1.0f * i / last}});
            int a = static_cast<int>(tube.points.size()) - 1, b = a - kCount;
            if (ring < 0 || n == 0) continue;
            tube.triangles.push_back({a, b, b - 1});
            tube.triangles.push_back({a, b - 1, a - 1});
        }
    }
    return tube;
}

// Rows of x, y, z and radius. If `flat` is below 1, the limb is flattened towards the origin, and has a ridge.
Solid Limb(const std::vector<Row>& rows, float flat) {
    struct Piece {
        Vector3 from, way, up;
        float radius, growth, inverseLength;
    };
    std::vector<Piece> pieces;
    Vector3 middle{rows[rows.size() / 2][0], rows[rows.size() / 2][1], rows[rows.size() / 2][2]};
    float reach = 0;
    for (size_t i = 0; i + 1 < rows.size(); ++i) {
        const Row &a = rows[i], &b = rows[i + 1];
        Vector3 from{a[0], a[1], a[2]}, to{b[0], b[1], b[2]}, way = to - from;
        Vector3 up = ProjectOnPlane(from + to, way.Normalized()).Normalized();
        pieces.push_back({from, way, up, a[3], b[3] - a[3], 1 / std::max(way.SqrLength(), 1e-12f)});
        reach = std::max({reach, Distance(from, middle) + a[3], Distance(to, middle) + b[3]});
    }
    auto distance = [=](const Vector3& p) {
        float nearest = 1000;
        for (const Piece& piece : pieces) {
            float t = Clamp01(Dot(p - piece.from, piece.way) * piece.inverseLength);
            Vector3 off = p - piece.from - piece.way * t;
            float up = Dot(off, piece.up), beside = std::max(off.SqrLength() - up * up, 0.0f), above = up / flat;
            float away = std::sqrt(beside + above * above);
            if (flat < 1) away = Lerp(away, std::sqrt(beside) + std::abs(above), 0.45f) * 0.92f;
            nearest = std::min(nearest, away - piece.radius - piece.growth * t);
        }
        return nearest * flat;
    };
    return {distance, middle, reach, [=] { return Strand(rows, flat); }};
}

// Locks between the first and the last one. With `uneven`, they have different lengths.
std::vector<Solid> Locks(const Line& line) {
    const std::vector<float>& first = line.Numbers("from", 4, 2);
    const std::vector<float>& last = line.Has("to") ? line.Numbers("to", 4) : first;
    if (last.size() != first.size()) line.Fail("both locks need as many rows");
    int count = RoundToInt(line.Number("locks", 1));
    std::vector<Solid> locks;
    for (int i = 0; i < count; ++i) {
        std::vector<float> table;
        for (size_t n = 0; n < first.size(); ++n)
            table.push_back(Lerp(first[n], last[n], static_cast<float>(i) / std::max(count - 1, 1)));
        float shorter = line.Number("uneven", 0) * Repeat(i * 0.618f, 1);
        for (size_t n = table.size() - 4; n < table.size() - 1; ++n) table[n] = Lerp(table[n], table[n - 4], shorter);
        std::vector<Row> rows = Curve(table, 4, 3);
        for (Row& row : rows) {
            Vector3 p = Quaternion::Euler(-row[1], row[0], 0) * Vector3{0, 0, row[2]};
            row = {p.x, p.y, p.z, row[3]};
        }
        locks.push_back(Limb(rows, line.Number("flat", 0.6f)));
    }
    return locks;
}

// Rows from bottom to top: y, half the width, half the depth, and the centre's x and z.
Solid Loft(const std::vector<float>& table, float square, float round) {
    std::vector<Row> rows = Curve(table, 5, 24);
    float low = rows.front()[0], high = rows.back()[0], widest = 0;
    constexpr int kSlices = 256;
    std::vector<Vector4> slices;
    for (size_t i = 0, row = 0; i <= kSlices; ++i) {
        float y = Lerp(low, high, static_cast<float>(i) / kSlices);
        while (row + 2 < rows.size() && rows[row + 1][0] < y) ++row;
        const Row &a = rows[row], &b = rows[row + 1];
        float t = InverseLerp(a[0], b[0], y);
        slices.push_back(Vector4{a[1], a[2], a[3], a[4]} * (1 - t) + Vector4{b[1], b[2], b[3], b[4]} * t);
        widest = std::max(widest, std::max(a[1], a[2]) * 1.2f + Vector2(a[3], a[4]).Length());
    }
    auto distance = [=](const Vector3& p) {
        auto beside = [&](float y) {
            float place = InverseLerp(low, high, y) * (kSlices - 0.001f);
            int index = static_cast<int>(place);
            Vector4 slice = slices[index] + (slices[index + 1] - slices[index]) * (place - index);
            Vector2 off{p.x - slice.z + 1e-6f, p.z - slice.w};
            float x = off.x * off.x / (slice.x * slice.x), z = off.y * off.y / (slice.y * slice.y);
            float out = Lerp(std::sqrt(x + z), std::sqrt(std::sqrt(x * x + z * z)), square);
            return off.Length() * (1 - 1 / out);
        };
        constexpr float kStep = 0.008f;
        float y = Clamp(p.y, low + kStep, high - kStep), slope = (beside(y + kStep) - beside(y - kStep)) / (2 * kStep);
        return SmoothMax(beside(p.y) / std::sqrt(1 + slope * slope), std::max(low - p.y, p.y - high), round);
    };
    return {distance, {0, (low + high) / 2, 0}, Vector2(widest, (high - low) / 2).Length()};
}

}  // namespace

std::vector<Solid> ReadSolids(const Line& line) {
    if (line.Has("ball")) return {Ball(line.Vector("ball", {}))};
    if (line.Has("box")) return {Box(line.Vector("box", {}), line.Number("round", 0))};
    if (line.Has("locks")) return Locks(line);
    if (line.Has("limb")) return {Limb(Curve(line.Numbers("limb", 4, 2), 4, 4), 1)};
    if (line.Has("loft"))
        return {Loft(line.Numbers("loft", 5, 2), line.Number("square", 0), line.Number("round", 0.008f))};
    if (line.Has("ring")) {
        Vector3 sizes = line.Vector("ring", {});
        return {Ring(sizes.x, sizes.y, sizes.z)};
    }
    if (line.Has("side")) {
        Vector3 toward = line.Vector("side", {}).Normalized();
        return {{[=](const Vector3& p) { return -Dot(p, toward); }}};
    }
    return {};
}

}  // namespace figures
