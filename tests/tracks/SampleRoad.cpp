#include "tests/tracks/SampleRoad.h"

#include "engine/scene/Type.h"

namespace Sample {

using Tree = NeverendingPoolObject<int>;

DESCRIBE(Tree) {
    Self::Describe(type);
}
DESCRIBE_AS("Block1", First::Block) {
    Self::Describe(type);
}
DESCRIBE_AS("Block2", Second::Block) {
    Self::Describe(type);
}
DESCRIBE_AS("Spot1", First::Placeholder) {
    Self::Describe(type);
}
DESCRIBE_AS("Spot2", Second::Placeholder) {
    Self::Describe(type);
}
DESCRIBE_AS("Road1", Road<First>) {
    Self::Describe(type);
}
DESCRIBE_AS("Road2", Road<Second>) {
    Self::Describe(type);
}
DESCRIBE_AS("Runner1", Runner<First>) {
    Self::Describe(type);
}
DESCRIBE_AS("Runner2", Runner<Second>) {
    Self::Describe(type);
}

namespace {

const Vector3 kShelf{0, -500, 0};  // where templates lie

void Link(Token& from, Token& to) {
    from.nextLinks.emplace_back(&to);
    to.prevLinks.emplace_back(&from);
}

Token& LayTokens(SceneObject* block, Shape shape) {
    if (shape == Shape::Left || shape == Shape::Right) return AddToken(block, 20, shape == Shape::Left ? 30 : -30);
    Token& first = AddToken(block, shape == Shape::Straight ? 10 : 4);
    if (shape == Shape::Straight) return first;
    Token* ends[2];
    for (int side : {1, -1}) {
        Token*& end = ends[side < 0];
        end = &AddToken(block, 12, 40 * side, &first);
        if (shape == Shape::ForkAndJoin) end = &AddToken(block, 12, 40 * side, &AddToken(block, 12, -80 * side, end));
    }
    if (shape == Shape::ForkAndJoin) Link(*ends[1], AddToken(block, 4, 0, ends[0]));
    return first;
}

}  // namespace

Token& AddToken(SceneObject* parent, float size, float angle, Token* after) {
    Token& token = *World::Create("Token", parent)->AddComponent<Token>();
    token.type = angle == 0 ? TokenType::Rect : TokenType::Curve;
    token.lengthOrRadius = size;
    token.arcAngle = std::abs(angle);
    token.curveDir = angle < 0 ? -1 : 1;
    if (after) {
        Vector3 end, direction;
        after->TokenToWorld(1, 0, end, direction);
        token.Owner().SetPosition(end);
        token.Owner().SetRotation(engine::Quaternion::LookRotation(direction));
        Link(*after, token);
    }
    token.OnMove();
    token.RecalculateBounds();
    return token;
}

template <class Types>
Game<Types>::Game(uint64_t seed) : choices_(seed) {
    engine::Random::Shared().Seed(seed);
    World::Create("Tokens")->AddComponent<Vosk::Tracks::TokensManager>();
    auto* track = World::Create("Road")->AddComponent<Vosk::Tracks::Track>();
    road = track->Owner().template AddComponent<Road<Types>>();
    road->blocks.push_back(std::make_shared<typename Types::Set>());

    auto* tree = World::Create("Tree")->AddComponent<Tree>();
    tree->Owner().SetPosition(kShelf);
    road->worlds.push_back(std::make_shared<typename Road<Types>::World>());
    road->worlds[0]->objects.emplace_back(&tree->Owner());

    SceneObject* object = World::Create("Runner");
    object->AddComponent<Vosk::Tracks::TrackData>()->track = track;
    runner = object->AddComponent<Runner<Types>>();
}

template <class Types>
typename Types::Block& Game<Types>::AddKind(Shape shape, BlockFrequency frequency) {
    auto& set = *road->blocks[0];
    SceneObject* object = World::Create(engine::Str("Kind", set.blocks.size()));
    object->SetPosition(kShelf);
    SceneObject* verge = World::Create("Verge", object);
    verge->SetLocalPosition({shape == Shape::Right ? -4.5f : 4.5f, 0, 1});
    verge->AddComponent<NeverendingBlockObject>();
    verge->AddComponent<typename Types::Placeholder>();

    Block& block = *object->AddComponent<Block>();
    block.firstToken = &LayTokens(object, shape);
    block.keepAnchorRotation = true;
    block.data = std::make_shared<typename Types::BlockData>();
    block.data->validWorlds = block.data->validEnvs = {0};
    block.data->settings = {{frequency}};
    block.data->configurations = {{.maxDifficulty = 100, .validEnvsCount = 1, .layersMask = 1}};
    set.blocks.emplace_back(object);
    return block;
}

template <class Types>
std::vector<typename Types::Block*> Game<Types>::Step(float distance) {
    if (!token_) token_ = (*road->Owner().template Get<Vosk::Tracks::Track>()->GetRootBranch())[0];
    along_ += distance;
    while (along_ > token_->Length() && !token_->nextLinks.empty()) {
        along_ -= token_->Length();
        token_ = token_->nextLinks[choices_.Range(0, static_cast<int>(token_->nextLinks.size()))];
    }
    Vector3 position, direction;
    token_->TokenToWorld(along_ / token_->Length(), 0, position, direction);
    runner->Owner().SetPosition(position);
    runner->UpdateTrackData();

    std::vector<Block*> added(64);
    added.resize(std::min(road->ExtendTrack(added), 64));
    road->ClearBranches();
    return added;
}

template <class Types>
std::vector<typename Types::Block*> Game<Types>::BlocksInUse() const {
    std::vector<Block*> blocks = World::FindAll<Block>(true);
    std::erase_if(blocks, [](const Block* block) { return !block->isUsed; });
    return blocks;
}

template <class Types>
int Game<Types>::TreesInUse() const {
    return std::ranges::count_if(World::FindAll<Tree>(true), &Tree::isUsed);
}

template class Game<First>;
template class Game<Second>;

}  // namespace Sample

// Functions that the sample doesn't call must compile too.
template class Vosk::Neverending::NeverendingTrack<Sample::First>;
template class Vosk::Neverending::NeverendingBranchData<Sample::First>;
template class Vosk::Neverending::BlockBase<Sample::First::Block, Sample::First>;
template class Vosk::Neverending::BlocksSetBase<Sample::First::Block, Sample::First>;
template class Vosk::Neverending::ObjectPools<int>;
template class Vosk::Neverending2::NeverendingTrack2<Sample::Second>;
template class Vosk::Neverending2::NeverendingBranchData2<Sample::Second>;
template class Vosk::Neverending2::NeverendingBlock2<Sample::Second>;
template class Vosk::Neverending2::NeverendingBlocksSet2<Sample::Second>;
template class Vosk::Neverending2::NeverendingPlayer2<Sample::Second>;
