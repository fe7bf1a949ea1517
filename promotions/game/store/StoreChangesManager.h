#pragma once
#include <optional>
#include <string>

#include "core/events/ListenerList.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

namespace Brum_StoreChanges {

// Knows which products of the store are currently replaced by other products, and why. A subclass supplies this data.
class StoreChangesManager : public engine::Component {
public:
    using Table = engine::OrderedMap<std::string, std::string>;  // by the replaced product's id

    class ReplacementsData {
    public:
        Table& Products() { return productsByReplacedIds_; }
        const Table& Products() const { return productsByReplacedIds_; }
        Table& Causes() { return causesByReplacedIds_; }
        const Table& Causes() const { return causesByReplacedIds_; }

        void Clear() { *this = {}; }
        void Clone(const ReplacementsData* source);
        static Table CloneOrCreateNew(const Table* sourceDict) { return sourceDict ? *sourceDict : Table(); }

    private:
        Table productsByReplacedIds_, causesByReplacedIds_;
    };

    class StoreChangesListener {
    public:
        virtual ~StoreChangesListener() = default;
        virtual void OnStoreChangesRefresh() = 0;
    };

    static StoreChangesManager* Instance();  // or nullptr

    void OnCreate() override;
    void AddListener(StoreChangesListener* listener) { listeners_.Add(listener); }
    void RemoveListener(StoreChangesListener* listener) { listeners_.Remove(listener); }
    void RefreshReplacements();  // also notifies the listeners, even if nothing has changed

    bool ExistsReplacementForProduct(const std::string& productId) const;
    std::string GetReplacementForProduct(const std::string& productId) const;  // or the product's own id
    std::string GetReplacementCause(const std::string& productId) const;       // or empty

protected:
    virtual std::optional<ReplacementsData> GetReplacementsData() = 0;

private:
    static std::string GetValue(const std::string& key, const Table& dictionary);

    ReplacementsData replacements_;
    ListenerList<StoreChangesListener> listeners_;
};

}  // namespace Brum_StoreChanges
