#pragma once
// What becomes one file for the game: parts, each the surface of a shape, once for near and once for afar.
#include "tools/figures/Layout.h"
#include "tools/figures/Rig.h"
#include "tools/figures/Shape.h"

namespace figures {

struct Model {
    struct Part {
        const Shape* shape;
        const Shape* cover;  // what lies deep within it is left out
        const Shape* shade;  // keeps light from the part, as the model's own parts do
        Layout layout;
        Color color;
        float grain;
        int triangles[2];  // near and afar
        bool pair;
        bool strands;  // lie over it from near
        int joint;     // the only one that moves it; below 0: those that pull where it is
        Surface surfaces[2];
    };

    std::string name;
    bool loose = false;  // no joint moves it
    std::vector<Part> parts;

    void Make(Part& part) const;
    std::string File(const Rig& rig) const;  // as engine/draw/MeshFile.h tells

private:
    float Openness(const Part& part, const Surface::Point& point) const;
    Surface Shaded(const Part& part, Surface surface, float depth) const;  // with normals and colours
    Surface Strands(const Part& part) const;
};

}  // namespace figures
