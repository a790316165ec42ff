#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/marks/CommonRarityBase.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class CommonIconParam;

// What the cells of all gear have in common: a card with a picture, the marks over it, or a place for none. Taps and
// long presses count once the picture is there.
class GearListItem : public QelComponent
{
public:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Press
    };
    enum class EmptyType
    {
        None,
        Add
    };

    virtual bool IsEmpty() const = 0;
    void SetEmpty(); // shows the placeholder, if it is empty

    void SetSelected(bool onOff);
    void SetButton(bool onOff);
    void SetEquipEnable(bool onOff); // "E"
    void SetCharaIconEnable(bool onOff, int64_t styleId); // who has it
    void SetLockEnable(bool onOff);
    bool IsDispCharaIcon() const; // or the "E"
    Ref<PlayerStyleData> GetEquipChara() const; // whose icon it shows
    const Handle<AppButton>& GetAppButton() const { return _button; }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    virtual bool IsIconReady() const { return true; }
    virtual void OnTapItem() = 0;
    virtual void OnPressItem() = 0;
    void ShowRarity(int64_t rarityId); // below 1: as it was

    Handle<SceneObject> _selected, _nullInfo, _nullAdd, _nullEmpty;
    Handle<AppButton> _button;
    Handle<CommonRarityBase> _commonRarityBase;
    Handle<CommonIconParam> _commonIconParam;
    State _state = State::Init;
    EmptyType _emptyType = EmptyType::None;
    bool _isInit = false;
};

} // namespace App
