#include "core/behaviourtree/BehaviorTree.h"

#include <algorithm>

#include "core/behaviourtree/BehaviorTreeCell.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"

namespace BehaviourTree {

DESCRIBE(BehaviorTree) {
    FIELDS(allCells);
}

DESCRIBE(BehaviorTreeCell) {
    FIELDS(id, name, defaultNextCell, nextCell, CellsToGoTo, myBehaviorTree, Behavior);
    METHODS(ExecuteBehavior);
}

static bool Is(const BehaviorTreeCell& cell, int id) {
    return cell.id == id;
}
static bool Is(const BehaviorTreeCell& cell, std::string_view name) {
    return cell.name == name;
}

BehaviorTreeCell* BehaviorTree::AddCell(std::string_view name) {
    auto* cell = Owner().AddComponent<BehaviorTreeCell>();
    cell->id = engine::Random::Shared().Range(0, 10000);
    cell->name = name;
    cell->myBehaviorTree = this;
    allCells.push_back(cell);
    return cell;
}

void BehaviorTree::RemoveCell(std::string_view name) {
    BehaviorTreeCell* removed = GetCell(name);
    if (!removed) return;
    std::erase(allCells, removed);
    for (BehaviorTreeCell* cell : GetAllCells()) {
        if (std::erase(cell->CellsToGoTo, removed->id) == 0) continue;
        if (cell->defaultNextCell == removed->id)
            cell->defaultNextCell = cell->CellsToGoTo.empty() ? -1 : cell->CellsToGoTo.front();
        if (cell->nextCell == removed->id) cell->nextCell = cell->defaultNextCell;
    }
}

template <class Key>
void BehaviorTree::Connect(const Key& startKey, const Key& endKey) {
    BehaviorTreeCell *start = nullptr, *end = nullptr;
    for (BehaviorTreeCell* cell : GetAllCells()) {
        if (Is(*cell, startKey))
            start = cell;
        else if (Is(*cell, endKey))
            end = cell;
    }
    if (!start || !end) return;
    std::vector<int>& followers = start->CellsToGoTo;
    if (std::find(followers.begin(), followers.end(), end->id) != followers.end()) return;
    followers.push_back(end->id);
    if (followers.size() == 1) start->defaultNextCell = end->id;
}
void BehaviorTree::AddConnection(int startCellId, int endCellId) {
    Connect(startCellId, endCellId);
}
void BehaviorTree::AddConnection(std::string_view startCell, std::string_view endCell) {
    Connect(startCell, endCell);
}

std::vector<BehaviorTreeCell*> BehaviorTree::GetAllCells() const {
    std::vector<BehaviorTreeCell*> cells(allCells.begin(), allCells.end());
    std::erase(cells, nullptr);
    return cells;
}

template <class Key>
static BehaviorTreeCell* First(const std::vector<BehaviorTreeCell*>& cells, const Key& key) {
    auto found = std::find_if(cells.begin(), cells.end(), [&](const BehaviorTreeCell* cell) { return Is(*cell, key); });
    return found == cells.end() ? nullptr : *found;
}
BehaviorTreeCell* BehaviorTree::GetCell(int id) const {
    return First(GetAllCells(), id);
}
BehaviorTreeCell* BehaviorTree::GetCell(std::string_view name) const {
    return First(GetAllCells(), name);
}

std::vector<BehaviorTreeCell*> BehaviorTree::GetCells(const std::vector<int>& ids) const {
    std::vector<BehaviorTreeCell*> found;
    for (int id : ids)
        for (BehaviorTreeCell* cell : GetAllCells())
            if (cell->id == id) found.push_back(cell);
    return found;
}

void BehaviorTreeCell::SetNextCellPosition(int position) {
    int last = static_cast<int>(CellsToGoTo.size()) - 1;
    nextCell = last < 0 ? -1 : CellsToGoTo[engine::Clamp(position, 0, last)];
}

void BehaviorTreeCell::SetNextCell(int cellId) {
    bool mayFollow = std::find(CellsToGoTo.begin(), CellsToGoTo.end(), cellId) != CellsToGoTo.end();
    nextCell = mayFollow ? cellId : -1;
}

}  // namespace BehaviourTree
