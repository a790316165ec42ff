#pragma once
#include "growth/panels/AbilityPanelWorkData.hpp"

#include <memory>

namespace App
{

// The board of a coat, with what the player wants to sew in.
class AbilityPanelPlan
{
public:
    using Panels = std::vector<AbilityPanelWorkData*>;
    using Tab = MstAbilityPanelTabTypeEnum;

    // With the common panels of the character's other coats. Empty for a coat without a board.
    explicit AbilityPanelPlan(int64_t styleId);
    AbilityPanelPlan() = default;

    Panels GetPanels(Tab tab) const; // by their places
    AbilityPanelWorkData* Find(Tab tab, int64_t layoutId) const; // null for an empty place
    const std::vector<std::unique_ptr<AbilityPanelWorkData>>& All() const { return _panels; }

    int64_t GetWillUsePoint() const;
    int GetWillUseCount() const; // of panels
    void Clear(); // the plan, not the board
    void Reset(const ClientAbilityPanelList& list); // the server has answered

    // Every own panel with the points that it is to have.
    List<Ref<AbilityPanelData>> GetRequest() const;

    // Spends the points by itself: rare panels are only opened; everywhere what leads to another panel comes first,
    // then all grow alike. Returns how many levels it has planned.
    int AutoAssign(int64_t remainPoint);

private:
    bool AutoAssign(const Panels& panels, int64_t remainPoint, bool getOnly, int& count);

    std::vector<std::unique_ptr<AbilityPanelWorkData>> _panels;
};

// The places on each tab, in their order; four stand in a row.
List<int64_t> GetPanelLayoutIds();

} // namespace App
