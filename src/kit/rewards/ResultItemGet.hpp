#pragma once
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Canvas.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/rewards/ItemUses.hpp"

#include <vector>

namespace App
{

class ResultItemGetPreEffect;

// Something was given: it comes out of a chest, until the player taps. A ribbon for the record book follows by itself:
// kit/ResultItemGet.json
//   co_yield ResultItemGet::Tell(items, Message::Get(MstMessageTypeEnum::ReceiveReward));
class ResultItemGet : public QelComponent
{
public:
    enum class DispMode
    {
        Normal,
        QuestClear, // after a fanfare
        TreasureBox // out of a chest that is opened first
    };

    static constexpr size_t MaxDisplayIconNum = 6;

    static Routine Show(List<Ref<ItemModel>> items, DispMode mode, std::string title);

    // The same for what the server has just told: when some of it found no room, a line says where it waits.
    static Routine ShowGiven(List<Ref<ItemModel>> items, DispMode mode, std::string title);

    // Shows them in place of that screen, and then all of them in a dialog, as they came, when there were too many or
    // some that the chest doesn't show.
    static Routine Tell(List<Ref<ItemModel>> items, std::string dialogTitle, Handle<Canvas> screen = {});

    // In this order; without a title it keeps its own.
    Routine StartIn(List<Ref<ItemModel>> items, DispMode mode, std::string title);

    // Lets something else be seen above its veil, and brings the chest next to it.
    Handle<Canvas> StandBeside(SceneObject* other);

    // Each kind of item once, in the order in which rewards are shown everywhere. `isExclude` leaves out what the chest
    // doesn't show.
    static List<Ref<ItemModel>> GetPriorityList(const List<Ref<ItemModel>>& items, bool isExclude);
    static bool IsExcludeResultList(const ItemModel* item); // coppers, and the smallest food for spirits

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    virtual void SetupIcons(const List<Ref<ItemModel>>& items);
    virtual Routine WaitBeforeTap() { co_yield Seconds{0.3f}; }

    std::vector<Handle<ItemModelIcon>> _iconList;

private:
    static Routine Present(List<Ref<ItemModel>> items, DispMode mode, std::string title, bool isGiven);
    Routine StartGetItem(List<Ref<ItemModel>> items, std::string title);
    Routine StartGetBookMark(Ref<ItemModel> bookmark);

    Handle<ClipPlayer> _anim; // "Default" drops them in, "In" opens the chest, "Out"
    Handle<TapScreen> _tapScreen;
    Handle<Label> _textTitle, _use; // what a single thing is for
    Handle<ItemUses> _uses;
    Handle<SceneObject> _nullEffect, _nullBookMarkGet, _noRoom;
    Handle<ResultItemGetPreEffect> _questClear, _treasureBox;
    Ref<const Template> _bookMarkGetTemplate;
    bool _isGiven = false; // the server has told where each thing lies
};

} // namespace App
