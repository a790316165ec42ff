/*
 * Builds the dialog that lists what a spirit gains from limit breaks or from evolutions.
 * MakeSetting prepares the dialog with its title and content, and Initialize turns the spirit into
 * a list of row settings, one kind for each mode. Each row then draws itself from its setting
 * alone and hands taps back to the content, which opens the details of the ability or skill.
 */
#include "kit/panels/SpiritInfoBonusDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritInfoBonusListItem)
HOVRA_COMPONENT(SpiritInfoBonusDialogContent)

namespace
{

using Settings = std::vector<SpiritInfoBonusListItem::Setting>;

Settings GetLimitBreaks(const Ref<SpiritData>& spirit)
{
    const auto record = GetSpiritRecord(spirit);
    const auto rarity = record ? Master().Get<MstSpiritRarityRecord>().Get(record->RarityId) : nullptr;
    Settings steps;
    // There is a row for every possible break, reached or not. With a LimitBreakCnt of 2, steps 1
    // and 2 are open and later ones are not. AddLevel is the same in each row, as it is the gain
    // of a single break and not a sum. The spirit must not be null.
    for (int32_t step = 1; step <= LimitBreakSetting::Marks; ++step)
        steps.push_back({.LimitBreakCnt = step,
            .AddLevel = FieldOf(rarity, &MstSpiritRarityRecord::LimitBreakAddLv),
            .IsOpen = spirit->LimitBreakCnt >= step,
            .Spirit = spirit});
    return steps;
}

Settings GetEvolutions(const Ref<SpiritData>& spirit)
{
    constexpr int64_t Steps = 2;
    Settings steps;
    for (const auto& evolution : GetEvolutionRecord(GetSpiritRecord(spirit), Master()))
    {
        // Rarity counts from the one the spirit had when it was acquired. From 3, step 1 leads to
        // 4 and step 2 to 5, and both rows have 5 as their maximum.
        const SpiritInfoBonusListItem::Setting step{.IsOpen = spirit->EvolutionCnt >= evolution->Step,
            .TargetRarity = spirit->InitRarityWhenAcquisition + evolution->Step,
            .MaxRarity = spirit->InitRarityWhenAcquisition + Steps,
            .SkillSlot = evolution->SkillSlot,
            .Spirit = spirit};
        // A row shows either an ability or a skill, so an evolution that brings both gets two
        // rows, the ability first. Each is a copy of step with one record added, and an evolution
        // with neither id gets no row.
        if (evolution->AbilityId > 0)
            steps.emplace_back(step).AbilityRecord = Master().Get<MstAbilityRecord>().Get(evolution->AbilityId);
        if (evolution->SkillId > 0)
            steps.emplace_back(step).SkillRecord = Master().Get<MstSkillRecord>().Get(evolution->SkillId);
    }
    return steps;
}

} // namespace

void SpiritInfoBonusListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_limitBreakBonus, _evolutionBonus, _checkMark, _nullSkill, _nullAbility, _limitBreakIconList,
        _limitBreakBonusLvValue, _evolutionBonusInfoText, _rarityIconList, _spiritInfoAbilityButton, _spiritSkillItem));
}

// Each part is switched on or off explicitly, so nothing depends on what the row showed before.
void SpiritInfoBonusListItem::Initialize(const Setting& setting)
{
    const bool isEvolution = setting.AbilityRecord || setting.SkillRecord;
    UIUtil::SetDisplay(_checkMark, setting.IsOpen);
    UIUtil::SetDisplay(_limitBreakBonus, setting.LimitBreakCnt > 0);
    UIUtil::SetDisplay(_evolutionBonus, isEvolution);
    UIUtil::SetDisplay(_nullAbility, bool(setting.AbilityRecord));
    UIUtil::SetDisplay(_nullSkill, bool(setting.SkillRecord));
    if (setting.LimitBreakCnt > 0)
    {
        // Step is passed instead of a spirit, so the marks stand for this row's break and not for
        // the number the spirit has.
        _limitBreakIconList->Initialize({.Mode = LimitBreakSetting::Mode::Spirit, .Step = setting.LimitBreakCnt});
        UIUtil::SetText(_limitBreakBonusLvValue, "+" + std::to_string(setting.AddLevel));
    }
    if (isEvolution)
        _rarityIconList->Initialize(setting.TargetRarity, setting.MaxRarity);
    if (setting.AbilityRecord)
    {
        const auto elements = GetAbilityElementList(setting.AbilityRecord, Master());
        UIUtil::SetText(_evolutionBonusInfoText, elements.empty() ? "" : GetFullText(elements.front()));
        // The callback is handed on at this point, so OnTapAbility must be set on the row before
        // Initialize is called. The same goes for OnTapSkill below.
        _spiritInfoAbilityButton->OnTap = OnTapAbility;
        // The ability is shown as open even if the spirit hasn't reached this step, so that its
        // name and details can be read beforehand. Only the check mark tells whether it has been
        // gained.
        _spiritInfoAbilityButton->Initialize(setting.AbilityRecord->Id, true);
    }
    else if (setting.SkillRecord)
    {
        UIUtil::SetText(_evolutionBonusInfoText,
            Message::Get(MstMessageTypeEnum::MsgSkillChange,
                {int(setting.SkillSlot), std::string(setting.SkillRecord->DisplayName)}));
        _spiritSkillItem->OnTap = OnTapSkill;
        _spiritSkillItem->Initialize(setting.Spirit, true);
    }
}

Ref<Dialog::Setting> SpiritInfoBonusDialogContent::MakeSetting(const Ref<SpiritData>& spirit, Mode mode)
{
    const auto title = mode == Mode::LimitBreak ? MstMessageTypeEnum::SpiritLevelBonusTitle
                                                : MstMessageTypeEnum::SpiritEvolutionBonusTitle;
    const auto setting = MakeRef<Dialog::Setting>(Message::Get(title), "gear/SpiritInfoBonusDialogContent");
    setting->InitializeContent<SpiritInfoBonusDialogContent>(spirit, mode);
    return setting;
}

void SpiritInfoBonusDialogContent::Initialize(const Ref<SpiritData>& spirit, Mode mode)
{
    const Settings steps = mode == Mode::LimitBreak ? GetLimitBreaks(spirit) : GetEvolutions(spirit);
    _rows.Show(_spiritInfoBonusListItem, _bonusItemList, steps,
        [this](SpiritInfoBonusListItem* row, const auto& step)
        {
            // Both callbacks come before Initialize, because the row passes them on to its button
            // or skill item there.
            row->OnTapAbility = {this,
                [this](const auto& ability) { _details->ShowAbility(ability, DetailWindows::AbilityType::Normal); }};
            row->OnTapSkill = {this, [this](const auto& skill, auto slot) { _details->ShowSkill(skill, slot); }};
            row->Initialize(step);
        });
}

} // namespace App
