#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/marks/LimitBreakIconList.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "kit/panels/SpiritInfoAbilityButton.hpp"
#include "kit/panels/SpiritSkillItem.hpp"
#include "kit/Rows.hpp"
#include "kit/skills/DetailWindows.hpp"

namespace App
{

// What a spirit gains by one step: levels for a broken limit, an ability or a skill for an evolution.
class SpiritInfoBonusListItem final : public QelComponent
{
public:
    struct Setting
    {
        int32_t LimitBreakCnt = 0; // or an evolution, if there is an ability or a skill
        int64_t AddLevel = 0;
        bool IsOpen = false; // it has come so far
        int64_t TargetRarity = 0, MaxRarity = 0;
        Ref<const MstAbilityRecord> AbilityRecord;
        Ref<const MstSkillRecord> SkillRecord;
        MstPlayerSkillSlotEnum SkillSlot = MstPlayerSkillSlotEnum::None;
        Ref<SpiritData> Spirit;
    };

    Callback<void(Ref<const MstAbilityRecord>)> OnTapAbility;
    Callback<void(Ref<const MstSkillRecord>, MstPlayerSkillSlotEnum)> OnTapSkill;

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _limitBreakBonus, _evolutionBonus, _checkMark, _nullSkill, _nullAbility;
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<Label> _limitBreakBonusLvValue, _evolutionBonusInfoText;
    Handle<RarityIconList> _rarityIconList;
    Handle<SpiritInfoAbilityButton> _spiritInfoAbilityButton;
    Handle<SpiritSkillItem> _spiritSkillItem;
};

// All of those steps.
class SpiritInfoBonusDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class Mode
    {
        LimitBreak,
        Evolution
    };

    static Ref<Dialog::Setting> MakeSetting(const Ref<SpiritData>& spirit, Mode mode);
    void Initialize(const Ref<SpiritData>& spirit, Mode mode);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spiritInfoBonusListItem, _bonusItemList, _details)); }

    Ref<const Template> _spiritInfoBonusListItem;
    Handle<SceneObject> _bonusItemList;
    Handle<DetailWindows> _details;
    Rows<SpiritInfoBonusListItem> _rows;
};

} // namespace App
