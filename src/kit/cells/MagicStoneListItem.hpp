#pragma once
#include "kit/cells/GearListItem.hpp"
#include "kit/icons/MagicStoneIcon.hpp"

#include <map>

namespace App
{

// All stones of one kind as a card in a list, or a place for some.
class MagicStoneListItem final : public GearListItem
{
public:
    enum class DispParam // what stands below the picture
    {
        Rarity,
        SelectNum, // how many are left beside those that are picked: red while some are
        RemainNum,
        None,
        MAX
    };

    struct Setting
    {
        Ref<MagicStoneData> MagicStone;
        MagicStoneListItem::DispParam DispParam = MagicStoneListItem::DispParam::None;
        EmptyType Type = EmptyType::None;
        Ref<Shared::PartyData> PartyData; // that is being made up
        std::map<int64_t, int64_t> EquipNumDict; // by the stone's id, how many are set on weapons
        List<Ref<Shared::PartyData>> LocalPartys;
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const App::EventTimeInfoList> EventTimeInfoList;
        bool IsButton = true;
        bool IsEdit = false;
        bool IsQuestion = false; // a stone that the player doesn't know yet
        bool IsDisplayNum = false; // how many are set on nothing
        int64_t BaseRarityId = 0; // all that is known of such a stone
    };

    Callback<void(MagicStoneListItem*)> OnTap, OnPress;

    void Initialize(const Setting& setting);
    void SetDispParam(DispParam param, int64_t selectNum = 0, int64_t equipNum = 0);
    DispParam GetDispParam() const { return _dispParam; }
    void SetDisableCover(bool enable, bool isButtonEnable);

    bool IsEmpty() const override { return !_magicStone || _magicStone->MagicStoneId < 1; }
    const Ref<MagicStoneData>& GetMagicStoneData() const { return _magicStone; }

private:
    void Bind(SceneFields& fields) override;
    void OnTapItem() override { OnTap(this); }
    void OnPressItem() override { OnPress(this); }
    void ShowNone(const Setting& setting);

    Handle<MagicStoneIcon> _magicStoneIcon;
    Handle<SceneObject> _nullNum, _disableCover;
    Handle<Label> _textNum;
    Ref<MagicStoneData> _magicStone;
    DispParam _dispParam = DispParam::None;
};

} // namespace App
