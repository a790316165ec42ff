#pragma once
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/Template.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/marks/FormationInfo.hpp"
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"
#include "kit/panels/ParamText.hpp"
#include "kit/panels/SpiritInfoAbilityButton.hpp"
#include "kit/panels/SpiritInfoBonusDialogContent.hpp"
#include "kit/panels/SpiritInfoProtection.hpp"
#include "kit/panels/SpiritSkillItem.hpp"
#include "kit/skills/CharaInfoAbilityWindow.hpp"

namespace App
{

// The spirit that is looked at, beside a list of them: content/templates/gear/SpiritCustomInfo.json
// One page tells what it gives its wearer, the other one what it gives a party that it protects. What is tapped there
// is told to the callbacks.
class SpiritCustomInfo final : public TaskComponent
{
public:
    enum class Mode
    {
        LimitBreak,
        Evolution,
        Normal, // the rest of the workshop
        CharaEdit // what somebody wears
    };
    struct Setting
    {
        Ref<SpiritData> Spirit;
        SpiritCustomInfo::Mode Mode = SpiritCustomInfo::Mode::Normal;
        bool IsFull = true; // else folded; for CharaEdit alone
        Ref<const PartyEditQuestInfo> QuestInfo; // as for SpiritListItem
        Ref<Shared::PartyData> PartyData;
        List<Ref<Shared::PartyData>> LocalPartys;
    };

    Callback<void(Ref<SpiritData>, SpiritInfoBonusDialogContent::Mode)> OnOpenSpiritBonus;
    Callback<void(SpiritListItem*)> OnTapSpiritItem;
    Callback<void(Ref<const MstAbilityRecord>, CharaInfoAbilityWindow::AbilityType)> OnTapAbility;
    Callback<void(Ref<const MstSkillRecord>, MstPlayerSkillSlotEnum)> OnTapSkill;
    Callback<void()> OnTapOpen;
    Callback<void(int64_t uniqueIdx)> OnTapLock;

    // The player's own parties stand for those that are left out.
    static Setting CreateSetting(const Ref<SpiritData>& spirit, Mode mode, bool isFull,
        const Ref<PartyData>& party = {}, const List<Ref<PartyData>>& localPartys = {},
        const Ref<const PartyEditQuestInfo>& questInfo = {});
    void Initialize(const Setting& setting);
    void Refresh(); // the spirit as the player has it now
    void RefreshChangeLock(); // the same, of its cells and its lock alone
    void SetEmpty();

    // As it would be with these levels and breaks.
    void UpdateLevelStatus(const CalcSpiritLv::LvData& lvData, int addLimitBreakNum);
    void SetLimitBreakNum(int num);
    void SetBonusButton(bool enable);
    // Of its size, "CloseToOpen"; not while it is busy, nor on the page of protection.
    void PlayAnimation(const std::string& stateName);

    const Ref<SpiritData>& GetSpiritData() const { return _setting.Spirit; }
    bool IsDispStatus() const { return _page == Page::Status && IsIdle(); }

private:
    enum class Page
    {
        Empty,
        Status,
        Protection
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void ShowPage(Page page);
    void ShowCells();
    void ShowLock();
    void ShowNames(const MstSpiritRecord& record);
    void ShowBlessing(const MstSpiritRecord& record);
    void ShowProtection(const MstSpiritRecord& record);
    Routine PlaySize(std::string stateName);

    Handle<SceneObject> _nullInfo, _nullBase01, _nullBase02, _nullEmpty, _nullLock, _nullTargetType, _openLockIcon,
        _closeLockIcon, _protectionLock;
    Handle<AppButton> _protectionButton, _backProtectionButton, _lockButton, _bonusButton, _openButton;
    Handle<Label> _anotherName, _spiritName, _dispLv, _dispLvOnUp, _maxLv, _maxLvUp, _targetNameText,
        _protectionAnotherName, _protectionSpiritName, _protectionSpiritLv, _protectionSpiritMaxLv, _protectionLockText,
        _spiritBonusButtonText;
    std::vector<Handle<CharaEditSpiritInfoParamText>> _charaEditSpiritInfoParamTexts;
    Handle<SpiritListItem> _spiritListItem, _protectionSpiritListItem;
    Handle<SimpleInfoLimitBreakIconList> _simpleLimitBreakIconList, _protectionLimitBreakIconList;
    Handle<SpiritInfoAbilityButton> _spiritAbilityItem, _evolutionAbilityItem1, _evolutionAbilityItem2;
    Handle<SpiritSkillItem> _spiritSkillItem;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<SpiritInfoProtection> _spiritInfoProtection;
    Handle<FormationInfo> _formationInfo;
    Handle<ClipPlayer> _sizeControlAnimation; // "OpenLoop" and "CloseLoop", and the ways between them

    Setting _setting;
    Page _page = Page::Empty;
};

} // namespace App
