#include "engine/draw/pictures/SpareTextures.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <vector>

namespace engine {

namespace {

constexpr int kMostSparePixels = 3'000'000;

struct Spare {
    SpareTextures::Shape shape;
    GLuint id;
};

// The oldest first. Never destroyed: static textures give theirs back at the program's end.
std::vector<Spare>& Spares() {
    static auto* spares = new std::vector<Spare>;
    return *spares;
}

int SparePixels() {
    int pixels = 0;
    for (const Spare& spare : Spares()) pixels += spare.shape.width * spare.shape.height;
    return pixels;
}

}  // namespace

unsigned SpareTextures::Take(const Shape& shape) {
    const auto found = std::ranges::find(Spares(), shape, &Spare::shape);
    if (found == Spares().end()) return 0;
    const GLuint id = found->id;
    Spares().erase(found);
    return id;
}

void SpareTextures::Give(const Shape& shape, unsigned id) {
    Spares().push_back({shape, id});
    while (SparePixels() > kMostSparePixels) {
        glDeleteTextures(1, &Spares().front().id);
        Spares().erase(Spares().begin());
    }
}

}  // namespace engine
