/*
 * Raises a spirit's level limit by feeding it other spirits of the same SpiritId, in two steps:
 * choose the spirit, then choose its materials. _isMaterialSelect tells which step is up, and
 * taps, the way back and refreshes branch on it. The choice lives in _materials; whatever alters
 * that list then calls ShowMaterials, which draws marks, places, preview and button anew from it.
 * Break sends the choice, plays the result over the hidden panels, reads the spirit again by its
 * UniqueIdx and then stays, returns to the list or leaves the tab.
 */
#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "gear/checks/WeaponLimitBreakItemCheckDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "spirits/SpiritResultEffect.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

// A spirit takes in others of its kind and can reach higher levels: content/templates/spirits/SpiritLimitBreak.json
class SpiritLimitBreak final : public SpiritTab
{
    // The value is stored as a number in AppPrefs, so changing the order here would change what a
    // saved preference means.
    enum class MaterialMode
    {
        Single, // the next one takes the place of the last
        Multi
    };
    using Tutorial = MstTutorialTypeEnum;

    void Bind(SceneFields& fields) override
    {
        SpiritTab::Bind(fields);
        fields.Bind(NAMED(_materialList, _materialSpiritInfo, _nullMaterial, _nullMulti, _baseAnimation,
            _materialAnimation, _multiMaterialSpiritListItems, _materialPositionText, _modeChangeText, _selectButton,
            _executeButton, _materialModeChangeButton, _resultEffect));
    }
    void WhenCreated() override
    {
        SpiritTab::WhenCreated();
        _itemListBox->OnCloseDialog = {this, [this] { ForgetHidden(); }};
        BindInfo(_materialSpiritInfo);
        _materialList->OnCloseDialog = {this, &SpiritLimitBreak::WhenArranged};
        // Pressing a place shows the information of its spirit and leaves the choice as it is;
        // taking one out goes through ToggleMaterial.
        for (const auto& place : _multiMaterialSpiritListItems)
            place->OnPress = {this, [this](SpiritListItem* item) { ShowInformation(item->GetSpiritData()); }};
        OnTap(_selectButton, {this, &SpiritLimitBreak::GoToMaterials});
        OnTap(_executeButton, {this, &SpiritLimitBreak::Check});
        UIUtil::AddListener(_materialModeChangeButton, {this, &SpiritLimitBreak::OnTapModeChange});
    }

    // ---- its two steps

    Routine Open(Ref<SpiritData> spirit) override
    {
        const auto mode = MaterialMode(AppPrefs::GetSpiritLimitBreakMaterialMode());
        // A stored number that is neither of the two modes falls back to Single.
        _materialMode = mode == MaterialMode::Multi ? mode : MaterialMode::Single;
        ShowStep(bool(spirit));
        SetSpirit(spirit);
        if (!spirit)
            HideInfo();
        ShowList();
        UIUtil::Restart(_rootAnimation, "Default");
        // With a spirit given, the first step is skipped and its materials come in at once.
        if (spirit)
            co_yield GoToMaterials();
        else
            co_yield UIUtil::WaitForNormalizedTime(_rootAnimation, "Default");
        co_yield TutorialManager::ShowImageIfNeeded(
            MstTutorialSceneTypeEnum::SpiritLimitBreak, Tutorial::SpiritLimitBreakIntroduction);
    }
    void Back() override
    {
        // The list is a step back only when the tab was not opened for a custom request; otherwise
        // the base class decides.
        if (_isMaterialSelect && !SpiritCustomRequest::IsCustom())
            Do({this, &SpiritLimitBreak::GoToList});
        else
            SpiritTab::Back();
    }
    // The material list is asked only while its step is up, so in the first step it can't hold up
    // the tab.
    bool IsIdle() const override { return SpiritTab::IsIdle() && (!_isMaterialSelect || _materialList->IsReady()); }
    // Switches the flag and the displays together, without animation; callers time it around their
    // own clips.
    void ShowStep(bool isMaterialSelect)
    {
        _isMaterialSelect = isMaterialSelect;
        UIUtil::SetDisplay(_itemListBox, !isMaterialSelect);
        UIUtil::SetDisplay(_selectButton, !isMaterialSelect);
        UIUtil::SetDisplay(_nullMaterial, isMaterialSelect);
    }
    Routine GoToMaterials()
    {
        // Filled before the clips start, so that the panel comes in with its contents.
        FillMaterials();
        UIUtil::PlaySafe(_baseAnimation, "Pos01ToPos02");
        co_yield UIUtil::WaitForPlayAnimation(_materialAnimation, "Pos01In");
        if (_materialList->IsEmpty())
            _parent->Say(MstNavigatorTalkTypeEnum::ShortageMaterial);
    }
    void FillMaterials()
    {
        ShowStep(true);
        // The old choice goes before the list is filled, since ShowMaterials at the end draws from
        // _materials. Needs a spirit to be set: its ids decide the list. For a spirit with
        // UniqueIdx 7 and SpiritId 3, the list has the others of SpiritId 3 but not number 7
        // itself.
        _materials.clear();
        _materialList->ClearCheckMark();
        _materialList->ClearDispText();
        FillList(_materialList,
            {.Type = ItemListBox::Type::LimitBreakMaterialSpirit,
                .IgnoreIds = {GetSpirit()->UniqueIdx},
                .FilterIds = {GetSpirit()->SpiritId}},
            {SortParam::Type::Lv, true});
        // Kept as the starting point, so that WhenArranged can tell a changed filter from a dialog
        // that was merely closed.
        _materialFilter = _materialList->GetFilterParam();
        ShowMaterials();
    }
    Routine GoToList()
    {
        UIUtil::PlaySafe(_baseAnimation, "Pos02ToPos01");
        co_yield UIUtil::WaitForPlayAnimation(_materialAnimation, "Pos01Out");
        // Switched after the clip has ended, or the material panel would vanish before it has
        // moved out.
        ShowStep(false);
        ShowList();
        SetSpirit(GetSpirit());
    }

    void ShowList() override
    {
        FilterParam breakable;
        breakable.IsLimitBreakable = true;
        FillList(_itemListBox, {.Type = ItemListBox::Type::LimitBreakSpirit}, {SortParam::Type::Rarity}, breakable);
    }
    void ShowChoice() override
    {
        // The button is off with no spirit chosen, and for one that has no limit left to break.
        UIUtil::SetButtonInteractable(_selectButton, GetSpirit() && !IsMaxLimitBreakCount(GetSpirit()));
    }

    // ---- the others

    void OnTapItem(const Ref<SpiritData>& spirit) override
    {
        // The same tap means two things: in the first step it picks the spirit to improve, in the
        // second it adds or removes a material.
        if (!_isMaterialSelect)
        {
            const bool isOther = FieldOf(GetSpirit(), &SpiritData::UniqueIdx) != spirit->UniqueIdx;
            SetSpirit(spirit);
            // Tapping the spirit that is already chosen doesn't replay the entrance.
            if (isOther)
                UIUtil::Restart(_baseAnimation, "Pos01In");
        }
        else if (!spirit->IsLock && !IsEquipRescueParty(spirit))
            ToggleMaterial(spirit);
    }
    void ToggleMaterial(const Ref<SpiritData>& spirit)
    {
        // Compared by UniqueIdx and not by reference, because WhenChanged puts freshly read
        // objects into _materials.
        const auto isSame = [&](const auto& other) { return other->UniqueIdx == spirit->UniqueIdx; };
        // Erasing doubles as the test: a count above 0 means that it was chosen and this tap takes
        // it out. Its number is wiped here, as ShowMaterials writes numbers just for those still
        // chosen.
        if (std::erase_if(_materials, isSame) > 0)
            _materialList->SetDispTextTarget(ItemListBox::ItemType::Spirit, spirit->UniqueIdx, false, false, "", false);
        else if (_materialMode == MaterialMode::Single)
        {
            _materials = {spirit};
            UIUtil::PlaySafe(_baseAnimation, "Pos02Loop");
            UIUtil::Restart(_materialAnimation, "Pos01In");
        }
        else if (GetSpirit()->LimitBreakCnt + GetMaterialLimitCount() >= LimitBreakSetting::Marks)
        {
            // The new one isn't counted in the test. Were Marks 4, a spirit at 1 with materials
            // worth 3 would be refused another, while with materials worth 2 it would take one
            // more, even one that carries the sum past 4. Nothing has changed here, so the redraw
            // is skipped.
            SimpleInformation::Tell(MstMessageTypeEnum::OverLimitBreakCount);
            return;
        }
        else
            _materials.push_back(spirit);
        ShowMaterials();
    }
    // A material brings one limit for itself and those it has broken already: two with counts of 0
    // and 2 give 1 + 3 = 4. The sum isn't cut at the spirit's maximum.
    int32_t GetMaterialLimitCount() const // were there as many limits left
    {
        int32_t count = 0;
        for (const auto& material : _materials)
            count += material->LimitBreakCnt + 1;
        return count;
    }
    void OnTapModeChange()
    {
        if (!IsIdle())
            return;
        _materialMode = _materialMode == MaterialMode::Single ? MaterialMode::Multi : MaterialMode::Single;
        // Several chosen ones would not fit Single, so the choice starts empty in either
        // direction. The new mode is saved later, after a successful Break.
        _materials.clear();
        _materialList->ClearDispText();
        ShowMaterials();
    }
    void WhenArranged() // another filter begins the choice anew
    {
        const auto filter = _materialList->GetFilterParam();
        // The exchange stores the new filter and hands back the old one for the comparison. If
        // they don't differ, the choice is kept.
        if (IsChange(std::exchange(_materialFilter, filter), filter))
        {
            _materials.clear();
            _materialList->ClearDispText();
        }
        ShowMaterials();
    }
    void WhenChanged() override
    {
        SpiritTab::WhenChanged();
        if (!_isMaterialSelect)
            return;
        // The objects are read anew first, so that the test below sees the present lock and not
        // the one from when they were chosen.
        for (auto& material : _materials)
            material = Shared::GetSpiritData(&Hub()->User(), material->UniqueIdx);
        // A spirit that no longer exists comes back as null and is dropped before its lock is
        // read; one that has been locked meanwhile may not be used up either.
        std::erase_if(_materials, [](const auto& material) { return !material || material->IsLock; });
        _materialList->ClearDispText();
        _materialList->SetHoldPosition(true);
        _materialList->ReCreateList();
        ShowMaterials();
    }

    // What the spirit would be with them.
    void ShowMaterials()
    {
        using enum MstMessageTypeEnum;
        const bool isMulti = _materialMode == MaterialMode::Multi;
        // The button names the mode that a tap would lead to, not the present one.
        UIUtil::SetText(_modeChangeText, Message::Get(isMulti ? SelectSingle : SelectMulti));
        UIUtil::SetDisplay(_nullMulti, isMulti);
        UIUtil::SetDisplay(_materialSpiritInfo, !isMulti);
        const Ref<SpiritData> only = _materials.empty() ? nullptr : _materials.front();
        _materialSpiritInfo->Initialize(
            SpiritCustomInfo::CreateSetting(only, SpiritCustomInfo::Mode::LimitBreak, true));
        // Goes over the places and not the materials, so that places beyond the choice are set
        // back to empty.
        for (size_t place = 0; place < _multiMaterialSpiritListItems.size(); ++place)
            _multiMaterialSpiritListItems[place]->Initialize(
                {.Spirit = place < _materials.size() ? _materials[place] : nullptr,
                    .DispParam = SpiritListItem::DispParam::LimitBreak,
                    .Type = SpiritListItem::EmptyType::Add});
        for (size_t place = 0; place < _materialPositionText.size(); ++place)
            UIUtil::SetText(_materialPositionText[place], place < _materials.size() ? std::to_string(place + 1) : "");

        // Marks are cleared and set again from _materials, which keeps the numbers without gaps:
        // when the first of three is taken out, the other two become 1 and 2. In Single mode no
        // number is written.
        _materialList->SetSelectedAll(false);
        for (size_t place = 0; place < _materials.size(); ++place)
        {
            const int64_t id = _materials[place]->UniqueIdx;
            _materialList->SetSelectTarget(ItemListBox::ItemType::Spirit, id, true, false);
            _materialList->AddCheckIds(id);
            if (isMulti)
                _materialList->SetDispTextTarget(
                    ItemListBox::ItemType::Spirit, id, true, true, std::to_string(place + 1), false);
        }
        UIUtil::SetButtonInteractable(_executeButton, !_materials.empty());

        const auto& master = Master();
        // A preview computed from the spirit and the choice; nothing is sent. With no materials it
        // shows the spirit as it is.
        const auto broken = GetLimitBroken(*GetSpirit(), _materials, QueryContext().Now(), master);
        // This figure is the plain sum of what the materials bring, while the one passed to
        // UpdateLevelStatus is the difference in the preview: from 1 to 3 it is 2.
        _spiritCustomInfo->SetLimitBreakNum(GetMaterialLimitCount());
        _spiritCustomInfo->UpdateLevelStatus(
            *CalcSpiritLv::LvData::Convert(master, broken, 0), broken->LimitBreakCnt - GetSpirit()->LimitBreakCnt);
    }

    // ---- the change

    Routine Check()
    {
        if (co_await CheckDialogContent::Ask<WeaponLimitBreakItemCheckDialogContent>(GetSpirit(), _materials))
            co_yield Break();
    }
    Routine Break()
    {
        // Held through the whole routine: its id finds the spirit again afterwards, and the effect
        // shows it as the old state.
        const auto before = GetSpirit();
        const auto answer = co_await Hub<Equipment>()->SendSpiritLimitBreak(before->UniqueIdx, _materials);
        // On failure the choice and the step stay as they were, so that the player can try again.
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_return;
        }
        // Remembered here and not at the switch, so a mode that was only looked at isn't restored
        // by the next Open.
        AppPrefs::SetSpiritLimitBreakMaterialMode(int64_t(_materialMode));
        _isExecute = true;
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "LimitBreakOut");
        _parent->SendAside();
        co_yield SpiritResultEffect::Show(_resultEffect, before, SeMap::BundleCue::Se_LimitBreak);

        // Read after the answer, for the new limit count. The panels are out at this point, so the
        // swap below happens between the two root clips.
        const auto after = Shared::GetSpiritData(&Hub()->User(), before->UniqueIdx);
        const bool isMax = IsMaxLimitBreakCount(after);
        // Must come before FillMaterials, which takes the ids to filter by and the base of the
        // preview from GetSpirit.
        SetSpirit(after);
        FillMaterials(); // without those that it took in
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "LimitBreakIn");
        _parent->CallBack(MstNavigatorTalkTypeEnum::LimitBreak);
        if (isMax && !SpiritCustomRequest::IsCustom())
        {
            // Cleared first because GoToList sets GetSpirit again; otherwise the finished spirit
            // would remain chosen in a list of those that can still be broken.
            SetSpirit(nullptr);
            co_yield GoToList();
            co_return;
        }
        // With limits left the material step stays open for another round. What remains below is a
        // custom request whose spirit is at its maximum: the player is told and the tab is left.
        if (!isMax)
            co_return;
        co_yield DialogManager::OpenNotice("", Message::Get(MstMessageTypeEnum::ReachedMaxLimitBreak));
        _parent->LeaveTab();
    }

    Handle<ItemListBox> _materialList;
    Handle<SpiritCustomInfo> _materialSpiritInfo; // of a single one
    // The first is shown during the material step, the second in Multi mode.
    Handle<SceneObject> _nullMaterial, _nullMulti;
    Handle<ClipPlayer> _baseAnimation, _materialAnimation; // how the two panels come, stay and go: "Pos01In" and so on
    std::vector<Handle<SpiritListItem>> _multiMaterialSpiritListItems; // places for several
    std::vector<Handle<Label>> _materialPositionText; // which of them it is
    Handle<Label> _modeChangeText;
    Handle<AppButton> _selectButton, _executeButton, _materialModeChangeButton;
    // Instantiated anew for each successful break and destroyed when its effect ends.
    Ref<const Template> _resultEffect;

    MaterialMode _materialMode = MaterialMode::Single;
    bool _isMaterialSelect = false;
    List<Ref<SpiritData>> _materials; // in the order of their choice
    Ref<FilterParam> _materialFilter; // by which they were chosen
};

HOVRA_COMPONENT(SpiritLimitBreak)

} // namespace App
