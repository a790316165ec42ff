#pragma once
#include "kit/cells/GearListItem.hpp"
#include "kit/icons/AccessoryIcon.hpp"

namespace App
{

// An accessory as a card in a list, or a place for one.
class AccessoryListItem final : public GearListItem
{
public:
    enum class DispParam // what stands below the picture
    {
        Attack,
        Defense,
        Rarity,
        None,
        MAX
    };

    struct Setting
    {
        Ref<AccessoryData> Accessory;
        AccessoryListItem::DispParam DispParam = AccessoryListItem::DispParam::None;
        EmptyType Type = EmptyType::None;
        Ref<Shared::PartyData> PartyData; // that is being made up
        List<Ref<Shared::PartyData>> LocalPartys; // as they stand on the screen; absent for those that are saved
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const App::EventTimeInfoList> EventTimeInfoList;
        bool IsButton = true;
        bool IsEdit = false; // doesn't tell what other parties use
    };

    Callback<void(AccessoryListItem*)> OnTap, OnPress;

    void Initialize(const Setting& setting);
    void SetDispParam(DispParam param);
    DispParam GetDispParam() const { return _dispParam; }

    bool IsEmpty() const override { return !_accessory || _accessory->AccessoryId == 0; }
    const Ref<AccessoryData>& GetAccessoryData() const { return _accessory; }

private:
    void Bind(SceneFields& fields) override;
    bool IsIconReady() const override { return _accessoryIcon->IsReady(); }
    void OnTapItem() override { OnTap(this); }
    void OnPressItem() override { OnPress(this); }

    Handle<AccessoryIcon> _accessoryIcon;
    Ref<AccessoryData> _accessory;
    DispParam _dispParam = DispParam::None;
};

} // namespace App
