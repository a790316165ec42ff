/*
 * Lets the player gather stones of one rarity and trade them for a new one. _chosen and
 * _currentRecycleRecipeRecord are the shared state: a tap passes GetRecipeFor, AddMaterial or
 * RemoveMaterial changes both, and ShowMaterials redraws places, buttons and list from them.
 * Copies that sit in weapons can be used too, but have to be taken out first. Make sends the
 * chosen stones, and after a success the base's Wait state calls Begin, which empties the choice.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "dialogs/TapScreen.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "gear/stones/SimpleMagicStoneInfo.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "workshop/stones/MagicStoneInfoDialogContent.hpp"
#include "workshop/stones/MagicStoneLotteryInfoDialogContent.hpp"
#include "workshop/stones/MagicStoneMaking.hpp"
#include "workshop/stones/MagicStoneRecycleItemCheckDialogContent.hpp"
#include "workshop/stones/MagicStoneRemoveSelectDialogContent.hpp"
#include "workshop/stones/StoneMoves.hpp"
#include "workshop/stones/StoneSort.hpp"

#include <algorithm>

namespace App
{

// The tab where several stones of one rarity become a new one. The first stone decides which rarity that is.
class MagicStoneRecycle final : public MagicStoneMaking, public IEventSystemItemListBox
{
    void Bind(SceneFields& fields) override
    {
        MagicStoneMaking::Bind(fields);
        fields.Bind(NAMED(_itemListBox, _recourceList, _simpleMagicStoneInfo, _selectedAnimation, _materialRecipeText,
            _materials, _lotteryInfoButton));
    }
    void WhenCreated() override;
    Routine Begin() override;
    Routine Make() override;
    void WhenShown(const Items& items) override;
    Routine LetLook(Ref<WeaponCustomSnsSetting> share) override;

    bool OnTapSortFilter() override { return CanChoose(); }
    bool IsShowAnyDialog() const override
    {
        // The list box can open a dialog of its own, which the state of this tab doesn't show.
        return MagicStoneMaking::IsShowAnyDialog() || _itemListBox->IsShowDialog();
    }

    void OnTapItem(ItemListItem* item);
    void OnPressItem(ItemListItem* item) { ShowInfo(item->GetMagicStoneItem()->GetMagicStoneData()); }
    void ShowInfo(const Ref<MagicStoneData>& stone);
    Routine TakeOut(int64_t stoneId);

    Ref<const MstMagicStoneRecycleRecipeRecord> GetRecipeFor(int64_t stoneId) const; // none: it can't join the others
    int64_t CountChosen(int64_t stoneId) const { return std::ranges::count(_chosen, stoneId); }
    void AddMaterial(int64_t stoneId);
    void RemoveMaterial(size_t place);
    void ShowMaterials(); // in all places where they can be seen
    void ShowSelected(int64_t stoneId);
    Routine TakeSelectedAway();
    void HideSelected();

    Handle<ItemListBox> _itemListBox;
    Handle<MagicStoneGenerateResourceList> _recourceList;
    Handle<SimpleMagicStoneInfo> _simpleMagicStoneInfo; // the stone that was touched last
    Handle<ClipPlayer> _selectedAnimation; // how it comes and goes: "In", "Loop", "Out"
    Handle<Label> _materialRecipeText;
    std::vector<Handle<MagicStoneListItem>> _materials; // places for what is melted
    Handle<AppButton> _lotteryInfoButton;

    Ref<const MstMagicStoneRecycleRecipeRecord> _currentRecycleRecipeRecord; // none while nothing is chosen
    Ref<const MstMagicStoneRecycleRecipeRecord> _listedRecipe; // by which the list was made
    // The index is also the place in _materials, so the order matters. An id appears twice if two
    // copies are chosen.
    List<int64_t> _chosen; // the ids of the stones, one for each copy
    // 0 while no stone is shown.
    int64_t _selected = 0;
};

HOVRA_COMPONENT(MagicStoneRecycle)

void MagicStoneRecycle::WhenCreated()
{
    MagicStoneMaking::WhenCreated();
    const auto showOdds = [this]
    { ShowDialog(MagicStoneLotteryInfoDialogContent::MakeSetting(_currentRecycleRecipeRecord)); };
    UIUtil::AddListener(_lotteryInfoButton, {this, showOdds});
    _simpleMagicStoneInfo->OnShowInfo = {this, &MagicStoneRecycle::ShowInfo};
    _simpleMagicStoneInfo->OnShowAbility = {this,
        [this](const auto& abilities) { ShowDialog(WeaponInfoAbilityListDialogContent::MakeSetting(abilities)); }};
    for (size_t place = 0; place < _materials.size(); ++place)
    {
        // Captures the place and not the stone, because the stones move up when one before them is
        // removed.
        const auto remove = [this, place]
        {
            if (CanChoose())
                RemoveMaterial(place);
        };
        _materials[place]->OnTap = {this, [remove](MagicStoneListItem*) { remove(); }};
        _materials[place]->OnPress = {this, [this](MagicStoneListItem* cell) { ShowInfo(cell->GetMagicStoneData()); }};
    }
}

Routine MagicStoneRecycle::Begin()
{
    // Both are cleared together: a recipe without stones would keep the player to its rarity.
    _chosen.clear();
    _currentRecycleRecipeRecord = nullptr;
    _itemListBox->Initialize(GetSceneObject(),
        {.Type = ItemListBox::Type::MagicStoneRecycle,
            .SortParam = LoadSort("MagicStoneSortType"),
            .FilterParam = AppPrefs::GetFilterType("MagicStoneFilterType"),
            .OnTapItem = {this, &MagicStoneRecycle::OnTapItem},
            .OnPressItem = {this, &MagicStoneRecycle::OnPressItem}});
    _recourceList->Initialize();
    // Set directly, not by ShowSelected, so a new start hides the panel without playing its way
    // out.
    _selected = 0;
    HideSelected();
    ShowMaterials();
    // The base enters Idle only after this routine, so no tap is taken before the list is ready.
    while (!_itemListBox->IsReady())
        co_yield Frame();
}

// ---- what is melted

void MagicStoneRecycle::OnTapItem(ItemListItem* item)
{
    const auto stone = item->GetMagicStoneItem()->GetMagicStoneData();
    // Refuses a stone of another rarity, one too many, or a kind with every copy already chosen,
    // before any dialog opens.
    if (!CanChoose() || !stone || !GetRecipeFor(stone->MagicStoneId))
        return;
    const int64_t id = stone->MagicStoneId;
    const bool isSet = Hub<Belongings>()->GetEquipMagicStoneDictionary().contains(id);
    // With 3 copies, 2 of them in weapons, 1 is free. The first tap adds that one; at the second,
    // 1 <= 1 holds and the player is asked to take one out.
    if (isSet && GetFreeMagicStoneNum(id) <= CountChosen(id))
        DoAside(State::ShowDialog, {this, [this, id] { return TakeOut(id); }});
    else
        AddMaterial(id);
}

Routine MagicStoneRecycle::TakeOut(int64_t stoneId)
{
    // The free copies are counted again after the dialog, so a stone is added only if one is
    // really available now.
    if (co_await MagicStoneRemoveSelectDialogContent::TakeOut(
            stoneId, MagicStoneRemoveSelectDialogContent::DispMode::Compose)
        && GetFreeMagicStoneNum(stoneId) > CountChosen(stoneId))
        AddMaterial(stoneId);
}

Ref<const MstMagicStoneRecycleRecipeRecord> MagicStoneRecycle::GetRecipeFor(int64_t stoneId) const
{
    const MasterdataAccessor& master = Master();
    const auto stone = master.Get<MstMagicStoneRecord>().Get(stoneId);
    // Once a recipe is current it is kept, and the stone has to fit it. Only the first stone looks
    // one up by its rarity.
    auto recipe = _currentRecycleRecipeRecord;
    if (!recipe && stone)
        recipe = master.Get<MstMagicStoneRecycleRecipeRecord>().Find(
            [&stone](const auto& row) { return row.ConsumeMagicStoneRarityId == stone->RarityId; });
    // The stones are limited both by the recipe and by the places on screen: a recipe for 5 with 5
    // places refuses a sixth. The last check counts all copies, also those in weapons, since
    // OnTapItem deals with these.
    if (!recipe || !stone || recipe->ConsumeMagicStoneRarityId != stone->RarityId
        || _chosen.size() >= std::min(_materials.size(), size_t(recipe->ConsumeMagicStoneCount))
        || CountChosen(stoneId) >= Hub<Belongings>()->GetMagicStoneData(stoneId)->Count)
        return nullptr;
    return recipe;
}

void MagicStoneRecycle::AddMaterial(int64_t stoneId)
{
    // Checked again here because TakeOut gets to this point after a dialog, long after the tap was
    // checked.
    const auto recipe = GetRecipeFor(stoneId);
    if (!recipe)
        return;
    _currentRecycleRecipeRecord = recipe;
    _chosen.push_back(stoneId);
    ShowSelected(stoneId);
    ShowMaterials();
}

void MagicStoneRecycle::RemoveMaterial(size_t place)
{
    // A tap on an empty place does nothing.
    if (place >= _chosen.size())
        return;
    _chosen.erase(_chosen.begin() + std::ptrdiff_t(place));
    // With the last stone gone, the next one may be of any rarity with a recipe.
    if (_chosen.empty())
        _currentRecycleRecipeRecord = nullptr;
    ShowSelected(0);
    ShowMaterials();
}

void MagicStoneRecycle::ShowSelected(int64_t stoneId)
{
    const int64_t before = std::exchange(_selected, stoneId);
    // Done before the comparison below, so a second tap on the same stone refreshes its data
    // without starting the animation again.
    if (stoneId)
        _simpleMagicStoneInfo->Initialize({.MagicStone = Hub<Belongings>()->GetMagicStoneData(stoneId),
            .OnParentReady = {this, &MagicStoneRecycle::CanChoose}});
    if (stoneId == before)
        return;
    // Runs on its own, so the player can go on choosing while the panel leaves.
    if (!stoneId)
        return Run(TakeSelectedAway());
    UIUtil::SetDisplay(_simpleMagicStoneInfo, true);
    UIUtil::Restart(_selectedAnimation, "In");
    UIUtil::PlaySafeQueued(_selectedAnimation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

Routine MagicStoneRecycle::TakeSelectedAway()
{
    co_yield UIUtil::WaitForPlayAnimation(_selectedAnimation, "Out");
    // Hiding it now would take away the stone that ShowSelected has just brought in.
    if (_selected) // another one has come in between
        co_return;
    HideSelected();
}

void MagicStoneRecycle::HideSelected()
{
    _simpleMagicStoneInfo->SetEmpty();
    UIUtil::SetDisplay(_simpleMagicStoneInfo, false);
}

void MagicStoneRecycle::ShowMaterials()
{
    // A reference, so the code below always sees the current recipe, which may be none.
    const auto& recipe = _currentRecycleRecipeRecord;
    UIUtil::SetText(_materialRecipeText,
        recipe ? Message::Get(MstMessageTypeEnum::MagicStoneRecycleRrecipeMaterial, {recipe->DisplayName}) : "");
    // For a recipe that takes 5, the button is off with 4 stones and on with 5. Without a recipe
    // it is off as well.
    UIUtil::SetButtonInteractable(_execButton, recipe && int64_t(_chosen.size()) >= recipe->ConsumeMagicStoneCount);
    UIUtil::SetButtonInteractable(_lotteryInfoButton, bool(recipe));
    for (size_t place = 0; place < _materials.size(); ++place)
    {
        // Without a recipe all places look usable. A recipe for 3 covers the places from index 3
        // on.
        const bool isUsed = !recipe || int64_t(place) < recipe->ConsumeMagicStoneCount;
        _materials[place]->Initialize(
            {.MagicStone = place < _chosen.size() ? Hub<Belongings>()->GetMagicStoneData(_chosen[place]) : nullptr,
                .DispParam = MagicStoneListItem::DispParam::Rarity,
                .Type = GearListItem::EmptyType::Add});
        _materials[place]->SetDisableCover(!isUsed, isUsed);
    }

    // The list shows what is chosen, and nothing that couldn't be chosen, too.
    auto others = List<int64_t>::Empty();
    if (recipe)
        for (const auto& stone : Hub()->User().MagicStoneDatas)
            if (const auto kind = GetMagicStoneRecord(stone);
                kind && stone->Count > 0 && kind->RarityId == recipe->ConsumeMagicStoneRarityId)
                others.push_back(stone->MagicStoneId);
    _itemListBox->SetFilterIds(others);
    // Marks and numbers are built from nothing each time; otherwise those of removed stones would
    // remain, and the others would be added up twice.
    _itemListBox->ClearCheckMark();
    _itemListBox->ClearSelectNum();
    for (const int64_t stone : _chosen)
    {
        _itemListBox->AddCheckIds(stone);
        // Adds 1 for each copy, so a stone that is in _chosen twice gets 2.
        _itemListBox->AddSelectNum(stone, 1);
    }
    // The scroll position is kept only while the recipe is the same, as another recipe brings
    // another set of stones. _listedRecipe is updated after the comparison.
    _itemListBox->SetHoldPosition(recipe == _listedRecipe);
    _listedRecipe = recipe;
    _itemListBox->ReCreateList();
}

void MagicStoneRecycle::ShowInfo(const Ref<MagicStoneData>& stone)
{
    // Empty places pass none here. A removal inside the dialog changes which copies are free, so
    // the tab is drawn again, but _chosen stays as it is.
    if (stone)
        ShowDialog(MagicStoneInfoDialogContent::MakeSetting({.MagicStoneId = stone->MagicStoneId,
            .IsRemovable = true,
            .OnChange = {this, &MagicStoneRecycle::ShowMaterials}}));
}

// ---- the new one

Routine MagicStoneRecycle::Make()
{
    // Held in a local copy for use after the waits. The button is on only with a recipe, so there
    // is one here.
    const auto recipe = _currentRecycleRecipeRecord;
    if (!co_await Ask(MagicStoneRecycleItemCheckDialogContent::MakeQuestion(recipe)))
        co_return;

    List<Ref<MagicStoneData>> stones;
    // Ask has left the tab in Execute, where CanChoose is false, so _chosen is still what the
    // player agreed to. Each copy gets its own entry.
    for (const int64_t id : _chosen)
        stones.push_back(Hub<Belongings>()->GetMagicStoneData(id));
    const auto answer = co_await Hub<Equipment>()->SendMagicStoneRecycle(recipe->Id, stones);
    const Items items = answer ? answer->GetItemList : Items();
    co_yield ShowResult(CodeOf(answer), items,
        MakeRef<WeaponCustomSnsSetting>(WeaponCustomSnsSetting{.MagicStoneRecycleRecipe = recipe,
            .RecycleMstMagicStone = FindItem(items, MstItemTypeEnum::MagicStone),
            .RecycleMstMagicStoneMaterial = FindItem(items, MstItemTypeEnum::MagicStoneMaterial)}));
    // Idle skips Begin and so keeps the chosen stones, while Wait clears them, as they have been
    // used up.
    _stateMachine.Next(IsSuccess(answer) ? State::Wait : State::Idle); // a refused one can be tried again
}

void MagicStoneRecycle::WhenShown(const Items& items)
{
    const auto stone = FindItem(items, MstItemTypeEnum::MagicStone);
    // The result may hold no stone, hence the first check. The draw comes last and is made only
    // for a high rarity.
    if (stone && IsHighRarity(Hub<Belongings>()->GetMagicStoneData(stone->ItemId)) && LotteryUtil::NextInt(100) < 50)
        AudioManager::PlayVoice(
            _setting.WeaponCustomCharacter->CharaId, VoiceMap::BundleCharaCue::WeaponSynthesis_Good);
}

Routine MagicStoneRecycle::LetLook(Ref<WeaponCustomSnsSetting> share)
{
    const auto tap = Instantiate<TapScreen>(Template::Find("workshop/TapScreen"), _setting.Parent);
    tap->Show();
    // Unlike the base, this doesn't enter Result, so OnTapBack does nothing here and the tap
    // screen ends the look.
    OnUpgradeWait(share, tap->GetSceneObject());
    co_yield tap->WaitForTap();
    // The screen may have gone during the wait.
    if (tap)
        tap->Dismiss(true);
    // Presses the panel's button for the player, so that the wait in ShowResult doesn't ask for a
    // second tap.
    _cutIn->OnTapOk();
}

} // namespace App
