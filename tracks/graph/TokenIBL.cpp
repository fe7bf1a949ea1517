#include "tracks/graph/TokenIBL.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace Vosk::Tracks {

DESCRIBE(TokenIBL) {
    FIELDS(sh, spec);
}

static IBL::Harmonics Turned(const std::vector<engine::Vector3>& local, const engine::Vector3& euler) {
    IBL::Harmonics turned{};
    std::copy_n(local.begin(), std::min(local.size(), turned.size()), turned.begin());
    IBL::Convolution::RotateSH(turned, euler);
    return turned;
}

void TokenIBL::OnMove() {
    worldSh = Turned(sh, Owner().Angles());
    worldSpec = Turned(spec, Owner().Angles());
}

}  // namespace Vosk::Tracks
