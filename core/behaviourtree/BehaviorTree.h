#pragma once
// Cells of behaviour on one object, and which of them may follow which. The tree only stores the choices: its user
// moves from cell to cell.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace BehaviourTree {

class BehaviorTreeCell;

class BehaviorTree : public engine::Component {
public:
    void Initialize() { allCells.clear(); }
    BehaviorTreeCell* AddCell(std::string_view name);  // a new component with a random id
    void RemoveCell(std::string_view name);            // and its connections; the component stays on its object

    // Lets the end cell follow the start cell. The first cell that may follow becomes the default.
    void AddConnection(int startCellId, int endCellId);
    void AddConnection(std::string_view startCell, std::string_view endCell);

    std::vector<BehaviorTreeCell*> GetAllCells() const;
    BehaviorTreeCell* GetCell(int id) const;
    BehaviorTreeCell* GetCell(std::string_view name) const;
    std::vector<BehaviorTreeCell*> GetCells(const std::vector<int>& ids) const;

    std::vector<engine::Ref<BehaviorTreeCell>> allCells;

private:
    template <class Key>
    void Connect(const Key& startKey, const Key& endKey);
};

}  // namespace BehaviourTree
