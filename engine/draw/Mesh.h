#pragma once
// A mesh of triangles; front faces wind clockwise. Call Changed() whenever you have changed the lists.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Mesh {
public:
    struct SkinWeight {  // up to four bones that move a vertex; the weights add up to 1
        uint8_t bones[4] = {};
        float weights[4] = {1, 0, 0, 0};
    };

    // Finds a model of the build, or a mesh that was given to Add; every caller gets the same object. If there is none:
    // a box, and a line in the log. "Quad", "Box", "Sphere" and "Cylinder" always exist.
    static std::shared_ptr<Mesh> Find(std::string_view name);
    static bool Exists(std::string_view name);
    static void Add(std::string_view name, std::shared_ptr<Mesh> mesh);
    const std::string& Name() const { return name_; }

    std::vector<Vector3> positions;
    // Each of these is either empty or as long as `positions`.
    std::vector<Vector3> normals;
    std::vector<Vector2> uvs;
    std::vector<Color> colors;
    std::vector<SkinWeight> skin;
    std::vector<Matrix4> bindPoses;                // from the mesh's space to each bone's
    std::vector<std::string> boneNames;            // names of the bone objects, for renderers without `bones`
    std::vector<std::vector<uint32_t>> subMeshes;  // three indices a triangle; one list for each material

    std::shared_ptr<Mesh> coarse;  // for small sizes on the screen; has the same bones
    float coarseBelow = 0;         // pixels for a metre on the screen: with fewer, `coarse` is drawn

    Mesh() = default;
    Mesh(const Mesh& other);  // copies the lists, not the buffers on the GPU
    Mesh& operator=(const Mesh&) = delete;
    ~Mesh();

    void Changed();  // call it after changing any list; recomputes the bounds
    const Bounds& GetBounds() const { return bounds_; }
    void SetBounds(const Bounds& bounds) { bounds_ = bounds; }  // until the next Changed()
    void MakeNormals();                                         // smooth where triangles share a point
    void Append(const Mesh& other, const Matrix4& place, int subMesh = 0);
    int TriangleCount() const;

    static std::shared_ptr<Mesh> Quad();  // 1 x 1 around the origin, facing -z
    static std::shared_ptr<Mesh> Box(const Vector3& size = Vector3::One());
    static std::shared_ptr<Mesh> Sphere(float radius = 0.5f, int segments = 16);
    static std::shared_ptr<Mesh> Cylinder(float radius = 0.5f, float height = 1, int segments = 16);

    void Draw(int subMesh) const;  // with the state set by pipeline::Use

private:
    void Upload() const;

    std::string name_;
    Bounds bounds_;
    mutable bool changed_ = true;
    mutable unsigned array_ = 0, vertices_ = 0, indices_ = 0;
    mutable std::vector<int> firstIndex_;
};

}  // namespace engine
