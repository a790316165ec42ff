#pragma once
#include "battle/figures/EntityActor.hpp"
#include "core/QelComponent.hpp"

#include <vector>

namespace App
{

// Below it hangs a group of marks for each figure. Those of nearer figures lie over those of farther ones, and the
// names of the foes beside each other.
class CharacterUiControl final : public QelComponent
{
public:
    struct Entry
    {
        Handle<EntityActor> Figure;
        Handle<SceneObject> CharacterUi; // its group, which stays when the figure has gone
    };

    void AddEntityActor(EntityActor* entityActor, SceneObject* characterUi)
    {
        _list.push_back({entityActor, characterUi});
    }
    static int CompareCameraDistance(const Entry& a, const Entry& b); // above 0: a lies over b

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_keptFree, _notes)); }
    void EachFrame() override;
    void SortMarks();
    void PartNames();
    static Rect GetKeptFree(const SceneObject* place, const SceneObject* group);

    std::vector<Handle<SceneObject>> _keptFree; // the turn order and the buttons cover what is there
    std::vector<Handle<SceneObject>> _notes; // so do these, for a while; there is room above them
    std::vector<Entry> _list; // the farthest first, the dead last
};

} // namespace App
