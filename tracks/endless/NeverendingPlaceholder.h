#pragma once
// A place in a block for an object of the environment or the world; the object is there while this place is active. It
// must be on or below one of the block's objects. The object gets "PoolObject_AfterPlacing" and
// "PoolObject_BeforeRemoving".
#include <vector>

#include "tracks/endless/NeverendingTrack.h"
#include "tracks/endless/NeverendingTrack2.h"

namespace Vosk::Neverending {

template <class Block, class Types>
class PlaceholderBase : public engine::Component {
public:
    using ObjectID = typename Types::ObjectID;

    ObjectID id{};
    std::vector<ObjectID> optionalIds;  // tried in order if no pool has `id`; if none has these, the place stays empty
    engine::Vector3 localPosition, localRotation;  // degrees

    static void Describe(auto& type) {
        using Self = PlaceholderBase;
        type.Field("id", &Self::id).Field("optionalIds", &Self::optionalIds);
        type.Field("localPosition", &Self::localPosition).Field("localRotation", &Self::localRotation);
    }

    void OnEnable() override {
        const Block* block = Owner().template GetAbove<Block>();
        if (!block || block->GetActiveConfigurationIndex() == -1) return;
        instance_ = Instantiate(block->GetActiveEnvironment(), id);
        for (size_t i = 0; !instance_ && i < optionalIds.size(); ++i)
            instance_ = Instantiate(block->GetActiveEnvironment(), optionalIds[i]);
        if (!instance_) return;
        instance_->placeholder = &Owner();
        instance_->Owner().SetPosition(Owner().ToWorld(localPosition));
        instance_->Owner().SetRotation(Owner().Rotation() * engine::Quaternion::Euler(localRotation));
        instance_->Owner().Send("PoolObject_AfterPlacing");
    }

    void OnDisable() override {
        NeverendingPoolObject<ObjectID>* object = instance_;
        instance_ = nullptr;
        if (!object) return;
        object->Owner().Send("PoolObject_BeforeRemoving");
        object->placeholder = nullptr;
        object->poolCollection.Free(*object);
    }

private:
    virtual NeverendingPoolObject<ObjectID>* Instantiate(typename Types::EnvID environment,
                                                         ObjectID objectId) const = 0;

    engine::Ref<NeverendingPoolObject<ObjectID>> instance_;
};

template <class Types>
class NeverendingPlaceholder : public PlaceholderBase<NeverendingBlock<Types>, Types> {
    using ObjectID = typename Types::ObjectID;

    NeverendingPoolObject<ObjectID>* Instantiate(typename Types::EnvID environment, ObjectID objectId) const final {
        const auto* track = NeverendingTrack<Types>::Instance();
        return track ? track->Instantiate(environment, objectId) : nullptr;
    }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingPlaceholder2 : public Neverending::PlaceholderBase<NeverendingBlock2<Types>, Types> {
    using ObjectID = typename Types::ObjectID;

public:
    // The generator on whose track the block is, or nullptr.
    NeverendingTrack2<Types>* GetTrack() const {
        const auto* block = this->Owner().template GetAbove<NeverendingBlock2<Types>>();
        return block ? dynamic_cast<NeverendingTrack2<Types>*>(block->Generator()) : nullptr;
    }

private:
    Neverending::NeverendingPoolObject<ObjectID>* Instantiate(typename Types::EnvID environment,
                                                              ObjectID objectId) const final {
        const auto* track = GetTrack();
        return track ? track->Instantiate(environment, objectId) : nullptr;
    }
};

}  // namespace Vosk::Neverending2
