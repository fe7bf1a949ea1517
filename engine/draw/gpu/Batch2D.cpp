#include "engine/draw/gpu/Batch2D.h"

#include <algorithm>
#include <utility>

#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Batch2D::Group {
    std::shared_ptr<Texture> texture;  // none: the material's own
    std::shared_ptr<const Material> material;
    int mask = -1;
    Area area;
    std::vector<Vertex2D> vertices;
    std::vector<uint32_t> indices;
};

namespace {

constexpr int kLookBack = 16;  // how many groups back a shape looks for one to join

bool Overlap(Vector2 lowA, Vector2 highA, Vector2 lowB, Vector2 highB) {
    return lowA.x < highB.x && lowB.x < highA.x && lowA.y < highB.y && lowB.y < highA.y;
}

PropertyName MainTexture() {
    static const PropertyName name("_MainTex");
    return name;
}

float Side(const Vector4& plane, const Vector3& p) {
    return plane.x * p.x + plane.y * p.y + plane.z * p.z + plane.w;
}

uint32_t MixBytes(uint32_t a, uint32_t b, float t) {
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        float from = static_cast<float>(a >> shift & 255), to = static_cast<float>(b >> shift & 255);
        mixed |= static_cast<uint32_t>(from + (to - from) * t + 0.5f) << shift;
    }
    return mixed;
}

uint32_t TimesBytes(uint32_t a, uint32_t b) {
    uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8)
        product |= ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
    return product;
}

// Cuts off the part of the triangles that lies behind the plane.
void Cut(std::vector<Vertex2D>& vertices, std::vector<uint32_t>& indices, const Vector4& plane) {
    std::vector<uint32_t> kept;
    kept.reserve(indices.size());
    for (size_t i = 0; i < indices.size(); i += 3) {
        uint32_t corners[4];
        int count = 0;
        for (int side = 0; side < 3; ++side) {
            uint32_t from = indices[i + side], to = indices[i + (side + 1) % 3];
            float a = Side(plane, vertices[from].position), b = Side(plane, vertices[to].position);
            if (a >= 0) corners[count++] = from;
            if ((a >= 0) == (b >= 0)) continue;
            float t = a / (a - b);
            const Vertex2D &start = vertices[from], &end = vertices[to];
            Vertex2D between{start.position + (end.position - start.position) * t, start.uv + (end.uv - start.uv) * t,
                             MixBytes(start.color, end.color, t)};
            corners[count++] = static_cast<uint32_t>(vertices.size());
            vertices.push_back(between);
        }
        for (int corner = 2; corner < count; ++corner)
            kept.insert(kept.end(), {corners[0], corners[corner - 1], corners[corner]});
    }
    indices = std::move(kept);
}

}  // namespace

Batch2D::Batch2D() = default;
Batch2D::~Batch2D() = default;

void Batch2D::Begin(const Matrix4& viewProjection) {
    if (GraphicsDevice::IsOpen()) {
        pipeline::View view;
        view.viewProjection = viewProjection;
        pipeline::SetView(view);
    }
    BeginInPass(viewProjection);
}

void Batch2D::BeginInPass(const Matrix4& viewProjection) {
    viewProjection_ = viewProjection;
    groupCount_ = 0;
    clips_.clear();
    masks_.clear();
    openMasks_.clear();
}

void Batch2D::PushClip(const Rect& area, const Matrix4& world) {
    Vector3 right = world.Direction(Vector3::Right()).Normalized(), up = world.Direction(Vector3::Up()).Normalized();
    Vector3 low = world.Point({area.x, area.y, 0}), high = world.Point({area.Right(), area.Top(), 0});
    auto plane = [&](const Vector3& inwards, const Vector3& point) {
        clips_.push_back({inwards.x, inwards.y, inwards.z, -Dot(inwards, point)});
    };
    plane(right, low);
    plane(up, low);
    plane(-right, high);
    plane(-up, high);
}

void Batch2D::PopClip() {
    if (!clips_.empty()) clips_.resize(clips_.size() - 4);
}

void Batch2D::PushMask(const std::shared_ptr<const Sprite>& sprite, const Rect& area, const Matrix4& world) {
    PushClip(area, world);
    openMasks_.push_back(static_cast<int>(masks_.size()));
    Vector2 side{std::max(area.width, 1e-6f), std::max(area.height, 1e-6f)};
    pipeline::Mask mask;
    mask.texture = sprite->texture;
    mask.fromWorld =
        Matrix4::Scale({1 / side.x, 1 / side.y, 1}) * Matrix4::Translate({-area.x, -area.y, 0}) * world.Inverse();
    mask.uv = {sprite->uv.x, sprite->uv.y, sprite->uv.Right(), sprite->uv.Top()};
    const Vector4 &b = sprite->border, shown = sprite->BorderIn(side);
    mask.border = {shown.x / side.x, shown.y / side.y, shown.z / side.x, shown.w / side.y};
    mask.borderUv = {b.x / sprite->size.x, b.y / sprite->size.y, b.z / sprite->size.x, b.w / sprite->size.y};
    masks_.push_back(std::move(mask));
}

void Batch2D::PopMask() {
    if (openMasks_.empty()) return;
    openMasks_.pop_back();
    PopClip();
}

bool Batch2D::Clip() {
    for (const Vector4& plane : clips_) {
        size_t inside = 0;
        for (const Vertex2D& v : vertices_) inside += Side(plane, v.position) >= 0;
        if (inside == 0) return false;
        if (inside < vertices_.size()) Cut(vertices_, indices_, plane);
    }
    return !indices_.empty();
}

// The area that the shape's bounding box covers: at least as large as the shape.
Batch2D::Area Batch2D::Covered() const {
    Vector3 low = vertices_[indices_[0]].position, high = low;
    auto include = [&](const Vector3& p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    };
    if (clips_.empty())
        for (const Vertex2D& vertex : vertices_) include(vertex.position);
    else  // some points may have been cut off
        for (uint32_t index : indices_) include(vertices_[index].position);

    Area area{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (int corner = 0; corner < (low.z == high.z ? 4 : 8); ++corner) {
        Vector4 p = viewProjection_ *
                    Vector4{corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z, 1};
        if (p.w <= 1e-5f) return {{-1e9f, -1e9f}, {1e9f, 1e9f}};  // reaches behind the camera: counts as everywhere
        area.low = {std::min(area.low.x, p.x / p.w), std::min(area.low.y, p.y / p.w)};
        area.high = {std::max(area.high.x, p.x / p.w), std::max(area.high.y, p.y / p.w)};
    }
    return area;
}

Batch2D::Group& Batch2D::GroupFor(const std::shared_ptr<Texture>& texture,
                                  const std::shared_ptr<const Material>& material, const Area& area) {
    int mask = openMasks_.empty() ? -1 : openMasks_.back();
    for (size_t i = groupCount_; i-- > 0 && groupCount_ - i <= kLookBack;) {
        Group& group = groups_[i];
        if (group.texture == texture && group.material == material && group.mask == mask) {
            group.area = {{std::min(group.area.low.x, area.low.x), std::min(group.area.low.y, area.low.y)},
                          {std::max(group.area.high.x, area.high.x), std::max(group.area.high.y, area.high.y)}};
            return group;
        }
        if (Overlap(group.area.low, group.area.high, area.low, area.high)) break;
    }
    if (groupCount_ == groups_.size()) groups_.emplace_back();
    Group& group = groups_[groupCount_++];
    group.texture = texture;
    group.material = material;
    group.mask = mask;
    group.area = area;
    group.vertices.clear();
    group.indices.clear();
    return group;
}

void Batch2D::Draw(const Geometry2D& shape, const std::shared_ptr<Texture>& texture, const Matrix4& world,
                   const Color& tint, const std::shared_ptr<const Material>& material) {
    if (shape.IsEmpty() || tint.a <= 0) return;
    vertices_ = shape.vertices;
    indices_ = shape.indices;
    const uint32_t tintBytes = tint.Bytes();
    for (Vertex2D& v : vertices_) {
        v.position = world.Point(v.position);
        if (tintBytes != 0xFFFFFFFF) v.color = TimesBytes(v.color, tintBytes);
    }
    if (!Clip()) return;
    Area area = Covered();
    if (!Overlap(area.low, area.high, {-1, -1}, {1, 1})) return;
    bool plain = !texture && !(material && material->GetTexture(MainTexture()));
    Group& group = GroupFor(plain ? Texture::White() : texture, material, area);
    uint32_t first = static_cast<uint32_t>(group.vertices.size());
    group.vertices.insert(group.vertices.end(), vertices_.begin(), vertices_.end());
    for (uint32_t index : indices_) group.indices.push_back(first + index);
}

void Batch2D::Flush() {
    Show();
    for (size_t i = 0; i < groupCount_; ++i) {
        groups_[i].texture = nullptr;
        groups_[i].material = nullptr;
    }
    groupCount_ = 0;
}

void Batch2D::Show() const {
    static const Material pictures("Sprite");
    if (!groupCount_ || !GraphicsDevice::IsOpen()) return;
    PropertyTable over;
    int mask = -1;
    for (size_t i = 0; i < groupCount_; ++i) {
        const Group& group = groups_[i];
        if (group.mask != mask) pipeline::SetMask(group.mask < 0 ? nullptr : &masks_[group.mask]);
        mask = group.mask;
        if (group.texture) over.Set(MainTexture(), group.texture);
        if (pipeline::Use(group.material ? *group.material : pictures, group.texture ? &over : nullptr, 0, {}))
            pipeline::DrawStream(group.vertices.data(), group.vertices.size(), group.indices.data(),
                                 group.indices.size());
    }
    if (mask >= 0) pipeline::SetMask(nullptr);
}

}  // namespace engine
