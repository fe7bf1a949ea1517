#pragma once
// A model that the build made, NAME.mesh. Numbers are as in memory, and every list begins with its length in 32 bits:
//
//     the bones, each its name and its bind pose
//     Mesh::coarseBelow
//     twice, for near and for afar: the points, each with position, normal, uv, colour and, where there are bones,
//     its Mesh::SkinWeight; then the triangles
#include <memory>
#include <string_view>

namespace engine {

class Mesh;

std::shared_ptr<Mesh> ReadMeshFile(std::string_view name);  // none when it is missing or cut short

}  // namespace engine
