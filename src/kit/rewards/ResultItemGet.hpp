#pragma once
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ItemModelIcon.hpp"

#include <vector>

namespace App
{

// Something was given: it comes out of a chest, until the player taps: kit/ResultItemGet.json
//   co_yield ResultItemGet::Tell(items, Message::Get(MstMessageTypeEnum::ReceiveReward));
class ResultItemGet final : public QelComponent
{
public:
    static constexpr size_t MaxDisplayIconNum = 6;

    // Shows them, and then all of them in a dialog when there were too many, or some that the chest doesn't show.
    static Routine Tell(List<Ref<ItemModel>> items, std::string dialogTitle);

    Routine StartIn(List<Ref<ItemModel>> items, std::string title); // in this order; without a title it keeps its own

    // Each kind of item once, in the order in which rewards are shown everywhere. `isExclude` leaves out what the chest
    // doesn't show.
    static List<Ref<ItemModel>> GetPriorityList(const List<Ref<ItemModel>>& items, bool isExclude);
    static bool IsExcludeResultList(const ItemModel* item); // coppers, and the smallest food for spirits

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<ClipPlayer> _anim; // "Default" drops them in, "In" opens the chest, "Out"
    Handle<TapScreen> _tapScreen;
    Handle<Label> _textTitle;
    Handle<SceneObject> _nullEffect;
    std::vector<Handle<ItemModelIcon>> _iconList;
};

} // namespace App
