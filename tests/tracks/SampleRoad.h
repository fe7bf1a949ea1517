#pragma once
// A small game on an endless track, for both versions of the generator: blocks, a tree beside them, and a runner.
#include "engine/scene/World.h"
#include "tracks/endless/NeverendingPlaceholder.h"

namespace Sample {

using namespace Vosk::Neverending;
using namespace Vosk::Neverending2;
using engine::SceneObject;
using engine::Vector3;
using engine::World;
using Vosk::Tracks::Token;
using Vosk::Tracks::TokenType;

struct Ids {
    using WorldID = int;
    using EnvID = int;
    using ObjectID = int;
    using BlockData = NeverendingBlockData<int, int>;
};
struct First : Ids {
    using BranchData = NeverendingBranchData<First>;
    using Block = NeverendingBlock<First>;
    using Set = NeverendingBlocksSet<First>;
    using Generator = NeverendingTrack<First>;
    using Player = NeverendingPlayer<First>;
    using Placeholder = NeverendingPlaceholder<First>;
};
struct Second : Ids {
    using BranchData = NeverendingBranchData2<Second>;
    using Block = NeverendingBlock2<Second>;
    using Set = NeverendingBlocksSet2<Second>;
    using Generator = NeverendingTrack2<Second>;
    using Player = NeverendingPlayer2<Second>;
    using Placeholder = NeverendingPlaceholder2<Second>;
};

template <class Types>
class Runner : public Types::Player {
public:
    int difficulty = 0;
    int GetDifficulty() const override { return difficulty; }
    using Types::Player::UpdateTrackData;
};

template <class Types>
class Road : public Types::Generator {
    using Base = typename Types::Generator;
    static constexpr bool isFirst = std::is_same_v<Types, First>;

public:
    using Base::ClearBranches;
    using Base::closedBranches;
    using Base::ExtendTrack;
    using Base::openBranches;

    void Begin(int wantedFlags = 0) {
        if constexpr (isFirst)
            this->Initialize(0, 0);
        else
            this->Initialize(0);
        this->StartRunning(0, wantedFlags);
    }
    void Finish() {
        if constexpr (isFirst)
            this->EndRunning();
        else
            this->EndRunning(false);
    }
    auto* Enqueue(const typename Types::Block& source)
        requires isFirst
    {
        return this->EnqueueBlock(0, source, 0, *openBranches[0]);
    }
};

// A straight piece of length `size`; or with an angle a curve of radius `size`, to the right if the angle is negative.
// It begins where `after` ends, and is linked to it.
Token& AddToken(SceneObject* parent, float size, float angle = 0, Token* after = nullptr);

enum class Shape { Straight, Left, Right, Fork, ForkAndJoin };

template <class Types>
class Game {
public:
    using Block = typename Types::Block;

    explicit Game(uint64_t seed);

    // A template with one configuration, for every difficulty and with all flags. Call it before `road->Begin()`.
    Block& AddKind(Shape shape, BlockFrequency frequency = BlockFrequency::Medium);
    // Moves the runner by `distance`, in random directions at forks, and extends the road. Returns the new blocks.
    std::vector<Block*> Step(float distance);
    std::vector<Block*> BlocksInUse() const;
    int TreesInUse() const;

    engine::TestWorld world;
    Road<Types>* road;
    Runner<Types>* runner;

private:
    engine::Random choices_;
    engine::Ref<Token> token_;
    float along_ = 0;  // on that token
};

}  // namespace Sample
