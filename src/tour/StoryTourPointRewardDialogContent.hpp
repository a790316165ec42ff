#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "records/master/story_tour.hpp"
#include "tour/StoryTourPointRewardListItem.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What the points that were gathered on a tour bring. All that was reached is taken at once.
class StoryTourPointRewardDialogContent final : public DialogContent
{
public:
    // Ends when the player has seen what was given. The quest of the coast to go to, if they want to.
    static Reply<int64_t> Show(Ref<const MstStoryTourRecord> tour);

    void Initialize(const Ref<const MstStoryTourRecord>& tour, const Answer<bool>& isTaken);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid)); }
    void OnUpdateItem(int index, SceneObject* cell);
    Routine Take();
    Routine PlayReceivedItemAnimations();

    Handle<QelUIEndlessGrid> _grid;
    Ref<const MstStoryTourRecord> _tour;
    Answer<bool> _isTaken;
    std::vector<StoryTourPointRewardListItem::Setting> _items;
};

} // namespace App
