#include "engine/draw/MeshFile.h"

#include <cstring>

#include "engine/base/Installation.h"
#include "engine/base/Text.h"
#include "engine/draw/Mesh.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

struct Reader {
    std::string_view left;
    bool failed = false;

    template <class T>
    T Take() {
        T value{};
        if (left.size() < sizeof value) failed = true;
        if (failed) return value;
        std::memcpy(&value, left.data(), sizeof value);
        left.remove_prefix(sizeof value);
        return value;
    }

    template <class Item>
    void TakeList(const Item& item) {
        for (auto count = Take<uint32_t>(); count > 0 && !failed; --count) item();
    }

    void TakeSurface(Mesh& mesh, bool skinned) {
        TakeList([&] {
            mesh.positions.push_back(Take<Vector3>());
            mesh.normals.push_back(Take<Vector3>());
            mesh.uvs.push_back(Take<Vector2>());
            mesh.colors.push_back(Take<Color>());
            if (skinned) mesh.skin.push_back(Take<Mesh::SkinWeight>());
        });
        std::vector<uint32_t>& indices = mesh.subMeshes.emplace_back();
        TakeList([&] {
            for (int corner = 0; corner < 3; ++corner) indices.push_back(Take<uint32_t>());
        });
        const auto shrink = [](auto&... lists) { (lists.shrink_to_fit(), ...); };
        shrink(mesh.positions, mesh.normals, mesh.uvs, mesh.colors, mesh.skin, indices);
        mesh.Changed();
    }
};

}  // namespace

std::shared_ptr<Mesh> ReadMeshFile(std::string_view name) {
    std::string bytes;
    if (!Files::Read(Str(Installation::MadeContent(), "/models/", name, ".mesh"), bytes)) return nullptr;
    Reader reader{bytes};
    auto mesh = std::make_shared<Mesh>();
    reader.TakeList([&] {
        std::string& bone = mesh->boneNames.emplace_back();
        reader.TakeList([&] { bone += reader.Take<char>(); });
        mesh->bindPoses.push_back(reader.Take<Matrix4>());
    });
    mesh->coarseBelow = reader.Take<float>();
    mesh->coarse = std::make_shared<Mesh>();
    for (Mesh* surface : {mesh.get(), mesh->coarse.get()}) reader.TakeSurface(*surface, !mesh->boneNames.empty());
    return reader.failed ? nullptr : mesh;
}

}  // namespace engine
