#pragma once
#include "kit/cells/GearListItem.hpp"
#include "kit/icons/SpiritIcon.hpp"

namespace App
{

// A spirit as a card in a list, or a place for one.
class SpiritListItem final : public GearListItem
{
public:
    enum class DispParam // what stands below the picture
    {
        Level,
        Hp,
        Attack,
        Defense,
        LimitBreak,
        AddMaxLv,
        Rarity,
        Agility,
        Accuracy,
        Evasion,
        None,
        MAX
    };

    struct Setting
    {
        Ref<SpiritData> Spirit;
        SpiritListItem::DispParam DispParam = SpiritListItem::DispParam::Level;
        EmptyType Type = EmptyType::None;
        Ref<Shared::PartyData> PartyData; // that is being made up
        List<Ref<Shared::PartyData>> LocalPartys; // as they stand on the screen; absent for those that are saved
        Ref<PlayerStyleData> StyleData; // who shall have it: a caution when its blessing doesn't suit them
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const App::EventTimeInfoList> EventTimeInfoList;
        bool IsButton = true;
        bool IsEdit = false; // doesn't tell what other parties use
        float CurrentAnimationAlpha = 1; // of a cell that blinks already
    };

    Callback<void(SpiritListItem*)> OnTap, OnPress;

    void Initialize(const Setting& setting);
    void SetDispParam(DispParam param);
    DispParam GetDispParam() const { return _dispParam; }
    void SetDispCaution(bool isDisp);
    void SetComBadge(bool onOff);
    void SetDisableCover(bool enable); // also what can't be tapped
    void SetProtectionIconEnable(bool onOff);
    bool IsDispProtection() const { return IsDispCharaIcon(); } // anything that says it is in use
    void Hide(); // its marks

    bool IsEmpty() const override { return !_spirit || _spirit->SpiritId == 0; }
    const Ref<SpiritData>& GetSpiritData() const { return _spirit; }
    bool IsAnimation() const;
    float CurrentAnimationAlpha() const;

private:
    void Bind(SceneFields& fields) override;
    bool IsIconReady() const override { return _spiritIcon->IsReady(); }
    void OnTapItem() override { OnTap(this); }
    void OnPressItem() override { OnPress(this); }

    Handle<SpiritIcon> _spiritIcon;
    Handle<SceneObject> _nullCaution, _disableCover, _nullCommonBadge;
    Ref<SpiritData> _spirit;
    DispParam _dispParam = DispParam::None;
};

} // namespace App
