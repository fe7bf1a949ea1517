#pragma once
// A surface of triangles, whose fronts wind clockwise. Fill the lists, then call Changed(); a mesh that is rewritten
// every frame just does so again.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Mesh {
public:
    struct SkinWeight {  // of the up to four bones that pull at a point; weights add up to 1
        uint8_t bones[4] = {};
        float weights[4] = {1, 0, 0, 0};
    };

    // The model of that name that the build made, one for all who ask. Those that the game builds itself have a name
    // too, once they are added. Missing ones are a box, with a line in the log. "Quad", "Box", "Sphere" and "Cylinder"
    // are always there.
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
    std::vector<Matrix4> bindPoses;                // from the mesh's space into that of each bone
    std::vector<std::string> boneNames;            // the objects that are its bones, where the renderer isn't told
    std::vector<std::vector<uint32_t>> subMeshes;  // three points a triangle; one list for each material

    std::shared_ptr<Mesh> coarse;  // with the same bones, for where a metre is less than so many pixels
    float coarseBelow = 0;

    Mesh() = default;
    Mesh(const Mesh& other);  // the lists; it is drawn from its own copy
    Mesh& operator=(const Mesh&) = delete;
    ~Mesh();

    void Changed();  // after any list was written; finds the bounds anew
    const Bounds& GetBounds() const { return bounds_; }
    void SetBounds(const Bounds& bounds) { bounds_ = bounds; }  // until the next change
    void MakeNormals();                                         // smooth where triangles share a point
    void Append(const Mesh& other, const Matrix4& place, int subMesh = 0);
    int TriangleCount() const;

    static std::shared_ptr<Mesh> Quad();  // 1 x 1 around the origin, seen by who looks along +z
    static std::shared_ptr<Mesh> Box(const Vector3& size = Vector3::One());
    static std::shared_ptr<Mesh> Sphere(float radius = 0.5f, int segments = 16);
    static std::shared_ptr<Mesh> Cylinder(float radius = 0.5f, float height = 1, int segments = 16);

    void Draw(int subMesh) const;  // with what the pipeline was set up for

private:
    void Upload() const;

    std::string name_;
    Bounds bounds_;
    mutable bool changed_ = true;
    mutable unsigned array_ = 0, vertices_ = 0, indices_ = 0;
    mutable std::vector<int> firstIndex_;
};

}  // namespace engine
