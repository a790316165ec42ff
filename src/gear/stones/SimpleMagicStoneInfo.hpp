/*
 * Declares a panel that shows one stone with its ability and passes taps on to its owner through
 * two callbacks. The setting carries the stone together with the party and quest data that are
 * handed to its icon.
 */
#pragma once
#include "kit/cells/MagicStoneListItem.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"

namespace App
{

// The stone that is looked at, beside a list of them: content/templates/gear/SimpleMagicStoneInfo.json
class SimpleMagicStoneInfo final : public QelComponent
{
public:
    struct Setting
    {
        Ref<MagicStoneData> MagicStone;
        Ref<const PartyEditQuestInfo> QuestInfo; // as for MagicStoneListItem
        Ref<Shared::PartyData> PartyData;
        List<Ref<Shared::PartyData>> LocalPartys;
        Callback<bool()> OnParentReady; // taps count only then
    };

    Callback<void(Ref<MagicStoneData>)> OnShowInfo;
    Callback<void(List<Ref<const MstAbilityElementRecord>>)> OnShowAbility;

    void Initialize(const Setting& setting);
    void SetEmpty();
    const Ref<MagicStoneData>& GetMagicStoneData() const { return _magicStoneData; }

private:
    void Bind(SceneFields& fields) override;
    // Without a callback the panel counts as ready; with one, it is asked anew at each tap.
    bool IsReady() const { return !_setting.OnParentReady || _setting.OnParentReady(); }
    void OnTouchIcon(MagicStoneListItem* cell) const;
    void OnTapAbility() const;

    Handle<SceneObject> _nullInfo, _nullEmpty;
    Handle<MagicStoneListItem> _magicStoneIcon;
    Handle<Label> _magicStoneName;
    Handle<WeaponAbilityItem> _ablityItem;

    // Kept after Initialize because IsReady calls into it later.
    Setting _setting;
    Ref<MagicStoneData> _magicStoneData;
};

} // namespace App
