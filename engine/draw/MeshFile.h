#pragma once
// A model of the build, NAME.mesh. Numbers are stored as in memory; every list begins with its length in 32 bits:
//
//     the bones: for each its name and its bind pose
//     Mesh::coarseBelow
//     twice, for the mesh and for Mesh::coarse: the vertices, each with position, normal, uv, colour and, if there
//     are bones, its Mesh::SkinWeight; then the triangles
#include <memory>
#include <string_view>

namespace engine {

class Mesh;

std::shared_ptr<Mesh> ReadMeshFile(std::string_view name);  // nullptr when it is missing or cut short

}  // namespace engine
