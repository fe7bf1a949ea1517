#include "engine/draw/Mesh.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/MeshFile.h"

namespace engine {

namespace {

struct Vertex {
    Vector3 position, normal;
    Vector2 uv;
    uint32_t color;
    uint8_t bones[4], weights[4];
};

// Rounds the weights so that they add up to 255.
void PackWeights(const float* weights, uint8_t* packed) {
    int left = 255;
    for (int i = 3; i > 0; --i) left -= packed[i] = static_cast<uint8_t>(Clamp(RoundToInt(weights[i] * 255), 0, left));
    packed[0] = static_cast<uint8_t>(left);
}

}  // namespace

Mesh::Mesh(const Mesh& other)
    : positions(other.positions),
      normals(other.normals),
      uvs(other.uvs),
      colors(other.colors),
      skin(other.skin),
      bindPoses(other.bindPoses),
      boneNames(other.boneNames),
      subMeshes(other.subMeshes),
      coarse(other.coarse),
      coarseBelow(other.coarseBelow),
      name_(other.name_),
      bounds_(other.bounds_) {}

static auto& NamedMeshes() {
    static std::unordered_map<std::string, std::shared_ptr<Mesh>> meshes = {{"Quad", Mesh::Quad()},
                                                                            {"Box", Mesh::Box()},
                                                                            {"Sphere", Mesh::Sphere(0.5f, 32)},
                                                                            {"Cylinder", Mesh::Cylinder()}};
    return meshes;
}

bool Mesh::Exists(std::string_view name) {
    if (NamedMeshes().contains(std::string(name))) return true;
    std::shared_ptr<Mesh> made = ReadMeshFile(name);
    if (made) Add(name, made);
    return made != nullptr;
}

std::shared_ptr<Mesh> Mesh::Find(std::string_view name) {
    if (Exists(name)) return NamedMeshes()[std::string(name)];
    Log::Error(Str("there is no model '", name, "'"));
    return NamedMeshes()["Box"];
}

void Mesh::Add(std::string_view name, std::shared_ptr<Mesh> mesh) {
    mesh->name_ = name;
    NamedMeshes()[std::string(name)] = std::move(mesh);
}

Mesh::~Mesh() {
    if (!array_ || !GraphicsDevice::IsOpen()) return;
    glDeleteVertexArrays(1, &array_);
    glDeleteBuffers(1, &vertices_);
    glDeleteBuffers(1, &indices_);
}

void Mesh::Changed() {
    changed_ = true;
    bounds_ = {};
    if (positions.empty()) return;
    Vector3 low = positions[0], high = positions[0];
    for (const Vector3& p : positions) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
    bounds_ = Bounds::FromMinMax(low, high);
}

void Mesh::MakeNormals() {
    normals.assign(positions.size(), {});
    for (const std::vector<uint32_t>& indices : subMeshes)
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            const Vector3 &a = positions[indices[i]], &b = positions[indices[i + 1]], &c = positions[indices[i + 2]];
            Vector3 normal = Cross(b - a, c - a);  // longer for larger triangles, so that they count more
            for (int j = 0; j < 3; ++j) normals[indices[i + j]] += normal;
        }
    for (Vector3& normal : normals) normal = normal * (1 / std::max(normal.Length(), 1e-20f));
}

void Mesh::Append(const Mesh& other, const Matrix4& place, int subMesh) {
    uint32_t first = static_cast<uint32_t>(positions.size());
    Matrix4 turn = place.Inverse().Transposed();
    bool mirrored = pipeline::IsMirrored(place);
    for (const Vector3& p : other.positions) positions.push_back(place.Point(p));
    auto extend = [&](auto& mine, const auto& theirs, auto missing) {
        mine.resize(first, missing);
        mine.insert(mine.end(), theirs.begin(), theirs.end());
        mine.resize(positions.size(), missing);
    };
    if (!uvs.empty() || !other.uvs.empty()) extend(uvs, other.uvs, Vector2());
    if (!colors.empty() || !other.colors.empty()) extend(colors, other.colors, Color());
    if (!normals.empty() || !other.normals.empty()) extend(normals, other.normals, Vector3::Up());
    for (size_t i = first; i < normals.size(); ++i) normals[i] = turn.Direction(normals[i]).Normalized();
    if (static_cast<int>(subMeshes.size()) <= subMesh) subMeshes.resize(subMesh + 1);
    for (const std::vector<uint32_t>& indices : other.subMeshes)
        for (size_t i = 0; i + 2 < indices.size(); i += 3)
            for (int corner : {0, mirrored ? 2 : 1, mirrored ? 1 : 2})
                subMeshes[subMesh].push_back(first + indices[i + corner]);
}

int Mesh::TriangleCount() const {
    size_t count = 0;
    for (const std::vector<uint32_t>& indices : subMeshes) count += indices.size() / 3;
    return static_cast<int>(count);
}

void Mesh::Upload() const {
    if (!array_) {
        glGenVertexArrays(1, &array_);
        glGenBuffers(1, &vertices_);
        glGenBuffers(1, &indices_);
    }
    std::vector<Vertex> packed(positions.size());
    for (size_t i = 0; i < packed.size(); ++i) {
        Vertex& v = packed[i];
        v.position = positions[i];
        v.normal = i < normals.size() ? normals[i] : Vector3::Up();
        v.uv = i < uvs.size() ? uvs[i] : Vector2();
        v.color = i < colors.size() ? colors[i].Bytes() : 0xFFFFFFFF;
        if (i >= skin.size()) continue;
        std::copy_n(skin[i].bones, 4, v.bones);
        PackWeights(skin[i].weights, v.weights);
    }
    std::vector<uint32_t> all;
    firstIndex_ = {0};
    for (const std::vector<uint32_t>& indices : subMeshes) {
        all.insert(all.end(), indices.begin(), indices.end());
        firstIndex_.push_back(static_cast<int>(all.size()));
    }
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, packed.size() * sizeof(Vertex), packed.data(), GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, all.size() * sizeof(uint32_t), all.data(), GL_DYNAMIC_DRAW);
    auto attribute = [](GLuint place, GLint size, GLenum type, bool share, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, share, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, false, offsetof(Vertex, position));
    attribute(1, 3, GL_FLOAT, false, offsetof(Vertex, normal));
    attribute(2, 2, GL_FLOAT, false, offsetof(Vertex, uv));
    attribute(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    if (!skin.empty()) {
        attribute(4, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, bones));
        attribute(5, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, weights));
    }
    changed_ = false;
}

void Mesh::Draw(int subMesh) const {
    if (changed_) Upload();
    if (subMesh < 0 || subMesh + 1 >= static_cast<int>(firstIndex_.size())) return;
    int count = firstIndex_[subMesh + 1] - firstIndex_[subMesh];
    if (!count) return;
    glBindVertexArray(array_);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(static_cast<size_t>(firstIndex_[subMesh]) * sizeof(uint32_t)));
    pipeline::Count(count / 3);
}

namespace {

// Adds a grid of vertices for u and v from 0 to 1, and the triangles between them, which face outwards.
template <class Point>
void AddGrid(Mesh& mesh, int columns, int rows, const Point& point) {
    uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            Vector2 uv{static_cast<float>(column) / columns, static_cast<float>(row) / rows};
            auto [position, normal] = point(uv);
            mesh.positions.push_back(position);
            mesh.normals.push_back(normal);
            mesh.uvs.push_back(uv);
        }
    if (mesh.subMeshes.empty()) mesh.subMeshes.resize(1);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            uint32_t a = first + row * (columns + 1) + column, b = a + columns + 1;
            for (uint32_t index : {a, b, b + 1, a, b + 1, a + 1}) mesh.subMeshes[0].push_back(index);
        }
}

using Corner = std::pair<Vector3, Vector3>;

}  // namespace

std::shared_ptr<Mesh> Mesh::Quad() {
    auto mesh = std::make_shared<Mesh>();
    AddGrid(*mesh, 1, 1, [](Vector2 uv) { return Corner{{uv.x - 0.5f, uv.y - 0.5f, 0}, {0, 0, -1}}; });
    mesh->Changed();
    return mesh;
}

std::shared_ptr<Mesh> Mesh::Box(const Vector3& size) {
    auto mesh = std::make_shared<Mesh>();
    for (const Quaternion& turn :
         {Quaternion(), Quaternion::Euler(0, 90, 0), Quaternion::Euler(0, 180, 0), Quaternion::Euler(0, 270, 0),
          Quaternion::Euler(90, 0, 0), Quaternion::Euler(-90, 0, 0)})
        AddGrid(*mesh, 1, 1, [&](Vector2 uv) {
            return Corner{turn * Vector3{uv.x - 0.5f, uv.y - 0.5f, -0.5f} * size, turn * Vector3{0, 0, -1}};
        });
    mesh->Changed();
    return mesh;
}

std::shared_ptr<Mesh> Mesh::Sphere(float radius, int segments) {
    auto mesh = std::make_shared<Mesh>();
    AddGrid(*mesh, segments, segments / 2, [&](Vector2 uv) {
        float around = uv.x * 2 * kPi, up = (uv.y - 0.5f) * kPi;
        Vector3 normal{std::sin(around) * std::cos(up), std::sin(up), -std::cos(around) * std::cos(up)};
        return Corner{normal * radius, normal};
    });
    mesh->Changed();
    return mesh;
}

std::shared_ptr<Mesh> Mesh::Cylinder(float radius, float height, int segments) {
    auto mesh = std::make_shared<Mesh>();
    auto side = [&](float around) { return Vector3{std::sin(around * 2 * kPi), 0, -std::cos(around * 2 * kPi)}; };
    AddGrid(*mesh, segments, 1, [&](Vector2 uv) {
        return Corner{side(uv.x) * radius + Vector3{0, (uv.y - 0.5f) * height, 0}, side(uv.x)};
    });
    for (float up : {1.0f, -1.0f})
        AddGrid(*mesh, segments, 1, [&](Vector2 uv) {
            float share = up > 0 ? 1 - uv.y : uv.y;  // of the radius: 1 at the rim, 0 in the middle
            return Corner{side(uv.x) * radius * share + Vector3{0, up * height / 2, 0}, Vector3{0, up, 0}};
        });
    mesh->Changed();
    return mesh;
}

}  // namespace engine
