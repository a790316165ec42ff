#pragma once
#include "box/EventGachaBoxDialogContent.hpp"
#include "box/EventGachaInfo.hpp"
#include "box/EventGachaPages.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "events/EventBackground.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "records/master/story_tour.hpp"
#include "records/protocol/gacha.hpp"

namespace App
{

// The lucky box of the story tour: everything in it is known, and it is drawn from until it is empty.
class EventGachaSequence final : public Screen
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void EachFrame() override;
    bool IsIdle() const override
    {
        return Screen::IsIdle() && _commonMenu->IsClose() && !_eventGachaPages->IsSliding();
    }
    void OnTapBack() override;

    Routine Start();
    void ShowGacha(const Ref<const MstEventGachaRecord>& gacha);
    Routine Watch(); // for a new day
    void DoToday(const Callback<Routine()>& task);
    Routine RunToday(Callback<Routine()> task);
    Routine LeaveClosed(MstMessageTypeEnum reason); // never ends
    Routine CheckBoxReset(); // an empty box makes way for the next
    Routine ResetBox(MstMessageTypeEnum done);

    Routine AskReset();
    Routine ShowBox();
    Routine ShowWeapon(Ref<const MstEventGachaLotSetRecord> prize);

    // ---- drawing

    Routine Open(int64_t openNum);
    std::string GetShortage(int64_t openNum) const; // why so many can't be had; empty when they can
    Reply<bool> CheckEquipOver(); // whether there is room
    Routine Present(Ref<ProtocolEventGachaResponse> response, int64_t boxCount);
    bool IsSpecial(const List<Ref<ItemModel>>& hits, int64_t boxCount) const; // the way the box opens
    Routine PlayTreasureCutIn(bool isSpecial);
    Routine ShowNewcomers(List<Ref<ItemModel>> hits, List<Ref<ItemModel>> added);
    Routine ShowWeapons(List<Ref<ItemModel>> added);
    Routine ShowItemList(List<Ref<ItemModel>> added, int64_t boxCount);

    Handle<SceneObject> _root, _canvasOverlay; // all of it; what gives way to what was drawn
    Handle<EventGachaInfo> _eventGachaInfo;
    Handle<EventGachaPages> _eventGachaPages;
    Handle<EventBackground> _background;
    Handle<CommonMenuObject> _commonMenu;
    Handle<AppButton> _backButton, _checkBoxButton, _resetButton;
    Handle<SceneObject> _nullCutIn, _nullReward, _nullCanvas;
    Handle<SceneObject> _weaponWindow;
    Handle<SimpleWeaponInfo> _simpleWeaponInfo;
    Handle<AppButton> _touchBlock; // closes that window

    Ref<const MstEventGachaRecord> _gacha; // that is shown
    Ref<const MstStoryTourRecord> _tour; // whose box it is
    Coroutine _watch;
};

} // namespace App
