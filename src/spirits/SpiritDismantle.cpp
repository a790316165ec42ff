/*
 * Lets the player give up many spirits at once for materials, either by marking them in the list
 * or by picking rarities in a dialog. The list box holds the marks, and whatever changes them ends
 * in UpdateDisp, which brings the count, the buttons, the info panel and the header's preview into
 * line. Both ways of choosing end in Dismantle, which sends the request, compares the material
 * counts before and after it, and opens the result.
 */
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/checks/WeaponDismantleCheckDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "kit/results/CommonCustomResultContent.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/spirit.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "spirits/SpiritDismantleSelectDialogContent.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

// Spirits are let go, many at once, and leave what others eat: content/templates/spirits/SpiritDismantle.json
class SpiritDismantle final : public SpiritTab
{
    // Taken from the dialog, so that marking by hand and choosing by rarity stop at the same
    // number.
    static constexpr int32_t MaxSelectNum = SpiritDismantleSelectDialogContent::MaxSelectNum;

    void Bind(SceneFields& fields) override
    {
        SpiritTab::Bind(fields);
        fields.Bind(NAMED(_selectedCountText, _selectedMaxLimit, _clearButton, _executeButton, _allDismantleButton));
    }
    void WhenCreated() override
    {
        SpiritTab::WhenCreated();
        UIUtil::AddListener(_clearButton,
            {this, [this]
                {
                    if (IsIdle())
                        Clear();
                }});
        OnTap(_executeButton, {this, &SpiritDismantle::Check});
        OnTap(_allDismantleButton, {this, &SpiritDismantle::ChooseByRarity});
    }
    void ShowList() override
    {
        FillList(_itemListBox, {.Type = ItemListBox::Type::DismantleSpirit}, {SortParam::Type::Rarity, true});
        UpdateDisp();
    }
    Routine Close() override
    {
        // The header belongs to the parent, so the marks go before the tab closes; Clear also
        // takes their preview off the header.
        Clear();
        return SpiritTab::Close();
    }

    // ---- what is marked: the list knows it, in the order of the marks

    List<Ref<SpiritData>> GetMarked() const
    {
        // Marks are mere ids. One whose spirit is no longer in the user's data is passed over, so
        // this list can be shorter than the list box's own count.
        List<Ref<SpiritData>> spirits;
        for (const int64_t id : _itemListBox->GetCheckIds())
            if (const auto spirit = Shared::GetSpiritData(&Hub()->User(), id))
                spirits.push_back(spirit);
        return spirits;
    }
    void OnTapItem(const Ref<SpiritData>& spirit) override
    {
        const int64_t id = spirit->UniqueIdx;
        const bool isMarked = IsListed(_itemListBox->GetCheckIds(), id);
        // Taking a mark off comes first and has no conditions, so it works at the limit too. With
        // 100 marked, a tap on another spirit does nothing, while a tap on a marked one brings the
        // count to 99.
        if (isMarked)
            _itemListBox->RemoveCheckIds(id);
        else if (!spirit->IsLock && !IsKeptFromDismantling(spirit) && !IsEquipRescueParty(spirit)
            && _itemListBox->GetCheckCount() < MaxSelectNum)
            _itemListBox->AddCheckIds(id);
        else
            return;
        _itemListBox->SetCheckTarget(ItemListBox::ItemType::Spirit, id, !isMarked, "");
        if (!isMarked)
            ShowInfo(spirit);
        UpdateDisp();
    }
    void Clear()
    {
        _itemListBox->ClearCheckMark();
        UpdateDisp();
    }
    void WhenChanged() override
    {
        // A spirit may have been locked since it was marked, and a locked one must not be sent.
        // GetMarked builds a separate list, so removing marks does not disturb this loop.
        for (const auto& spirit : GetMarked())
            if (spirit->IsLock)
                _itemListBox->RemoveCheckIds(spirit->UniqueIdx);
        SpiritTab::WhenChanged();
        UpdateDisp();
    }
    void UpdateDisp()
    {
        const int32_t count = _itemListBox->GetCheckCount();
        // The info panel is kept for marked spirits: when the one it shows loses its mark, the
        // panel is emptied and hidden.
        if (GetSpirit() && !IsListed(_itemListBox->GetCheckIds(), GetSpirit()->UniqueIdx))
        {
            ShowInfo(nullptr);
            HideInfo();
        }
        UIUtil::SetText(_selectedCountText, std::to_string(count));
        UIUtil::SetDisplay(_selectedMaxLimit, count >= MaxSelectNum);
        UIUtil::SetButtonInteractable(_clearButton, count > 0);
        UIUtil::SetButtonInteractable(_executeButton, count > 0);
        _parent->Header()->OnChange(GetMarked());
    }

    // ---- letting them go

    Routine Check()
    {
        // The marks are read again after the answer, so what is sent is what is marked at that
        // moment.
        if (co_await CheckDialogContent::Ask<WeaponDismantleCheckDialogContent>(GetMarked()))
            co_yield Dismantle(GetMarked());
    }
    Routine ChooseByRarity()
    {
        Clear();
        using Select = SpiritDismantleSelectDialogContent;
        // The dialog shares this answer and writes its current choice into it, which is why it can
        // be read here once the dialog has been confirmed.
        const Answer<Select::Selection> selection;
        if (!co_await CheckDialogContent::Ask<Select>(
                _itemListBox->GetCurrentSpiritList(), _itemListBox->IsFiltering(), selection))
            co_return;
        // Stored after the confirmation, so cancelling leaves the remembered rarities as they
        // were.
        AppPrefs::SetSpiritAutoDismantleRarityList(selection->Rarities);
        co_yield Dismantle(selection->Spirits);
    }
    // The list is taken by value because the routine outlives the call that starts it, and needs
    // the spirits across its waits.
    Routine Dismantle(List<Ref<SpiritData>> spirits)
    {
        CommonCustomResultContent::Setting result{.ResultType = CommonCustomResultContent::Type::Spirit};
        const auto count = [](int64_t material)
        { return GetPossession(&Hub()->User(), MstItemTypeEnum::SpiritMaterial, material); };
        // These counts must be read before the request goes out, since its success changes them.
        // Each material keeps a pair of before and after: 40 held and 15 gained ends as 40 and 55.
        for (const auto& material : Master().Get<MstSpiritMaterialRecord>())
            if (material.Id > 0)
                result.SpiritMaterialNum[material.Id].first = count(material.Id);

        const auto answer = co_await Hub<Equipment>()->SendSpiritDismantle(spirits);
        // On failure the marks and the list stay as they are, so the player can try again.
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_return;
        }
        for (auto& [material, change] : result.SpiritMaterialNum)
            change.second = count(material);
        _isExecute = true;
        // The cells take in the new counts here, and the preview that Clear refreshes builds on
        // them.
        _parent->Header()->UpdateCurrent();
        Clear();
        _itemListBox->ReCreateList();

        co_yield DialogManager::OpenModal(CommonCustomResultContent::MakeSetting(result));
    }

    Handle<Label> _selectedCountText;
    Handle<SceneObject> _selectedMaxLimit;
    Handle<AppButton> _clearButton, _executeButton, _allDismantleButton;
};

HOVRA_COMPONENT(SpiritDismantle)

} // namespace App
