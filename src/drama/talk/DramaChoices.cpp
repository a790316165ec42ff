/*
 * Builds the one or two answers of a choice, brings them in together and takes them out again.
 * SetChoices makes the items and must come before Show, which gives them their sides and starts
 * their entrances. Hide plays the exits but keeps the items, so GetSelectedItem still answers
 * afterwards. Only Clean destroys them, and SetChoices calls it before it builds a new set.
 */
#include "drama/talk/DramaChoices.hpp"

#include "audio/AudioManager.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/stage/DramaResourceHolder.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaChoices)

void DramaChoices::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layoutOne, _layoutTwo, _bgNormal, _choiceItemSinglePrefab, _choiceItemPrefab,
        _choiceItemLeftPrefab, _importantWindow, _charaRoot, _animation, _heroImages));
}

void DramaChoices::OnAwake()
{
    DramaPart::OnAwake();
    Clean();
}

void DramaChoices::SetChoices(const Ref<const DramaCommandChoices>& choices)
{
    if (!choices)
        return;
    // The old items have to go first: emplace doesn't replace an entry, so a slot still taken
    // would keep its old answer.
    Clean();
    _isImportantChoice = choices->IsImportantChoice;
    const auto drama = DramaSystem::Instance();
    const bool isReadShown = drama && drama->GetSetting() && drama->GetSetting()->UseChoiceItemDisplayRead();
    for (size_t i = 0; i < choices->Items.size(); ++i)
    {
        const auto item = MakeItem(i, choices->Items.size());
        if (!item)
            continue;
        const DramaChoiceData& answer = *choices->Items[i];
        // The mark needs both the setting and a read id on record; without a drama or its setting
        // no answer is marked.
        item->Initialize(_isImportantChoice, isReadShown && DramaManager::Instance()->ContainsReadId(answer.ReadId));
        item->SetMessage(answer.Message);
        // Slots count from one, so the answer at index 0 is kept under ItemType(1).
        _choiceItems.emplace(ItemType(i + 1), item);
    }
}

Handle<DramaChoiceItem> DramaChoices::MakeItem(size_t index, size_t count) const
{
    if (count == 1)
        return Instantiate<DramaChoiceItem>(_choiceItemSinglePrefab, _layoutOne);
    // With two places in _layoutTwo, three answers make no items at all, since each call returns
    // null and SetChoices skips it. The check also keeps the index below within range.
    if (count != _layoutTwo.size())
        return nullptr;
    return Instantiate<DramaChoiceItem>(index == 0 ? _choiceItemLeftPrefab : _choiceItemPrefab, _layoutTwo[index]);
}

Routine DramaChoices::Show(float)
{
    const auto drama = DramaSystem::Instance();
    if (const auto pictures = drama ? drama->DramaResourceHolder() : nullptr; pictures && _isImportantChoice)
        if (const auto picture = pictures->GetCharaImage(DramaResourceHolder::HeroCharaId))
            for (const auto& hero : _heroImages)
                hero->SetPicture(picture);
    SetDisplayLayout(true);
    SetDisplayImportant(_isImportantChoice);
    // Stopped first, so that an exit still playing doesn't run into the entrance; the loop is
    // queued to follow it.
    UIUtil::StopSafe(_animation);
    UIUtil::PlaySafe(_animation, "In");
    UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    AudioManager::PlaySe(_isImportantChoice ? SeMap::BundleCue::Se_Choices_In_02 : SeMap::BundleCue::Se_Choices_In_01);

    std::vector<Routine> shows;
    for (const auto& [slot, item] : _choiceItems)
    {
        // The number of routines gathered so far tells the side: of two answers the first sees 0
        // and goes left, the second sees 1 and goes right. A single answer counts as right.
        const bool isLeft = _choiceItems.size() > 1 && shows.size() % 2 == 0;
        item->SetPosition(isLeft ? DramaChoiceItem::PositionType::Left : DramaChoiceItem::PositionType::Right);
        shows.push_back(item->Show(0));
    }
    co_yield Zip(std::move(shows));
}

Routine DramaChoices::Hide(float)
{
    std::vector<Routine> hides;
    hides.push_back(UIUtil::WaitForPlayAnimation(_animation, "Out"));
    for (const auto& [slot, item] : _choiceItems)
        hides.push_back(item->Hide(0));
    co_yield Zip(std::move(hides));
    // Switched off only after the exits have played, or they would be cut short.
    SetDisplayImportant(false);
    SetDisplayLayout(false);
}

// The flag isn't used, so the exit animations are played even when it asks for haste.
Routine DramaChoices::ForceHide(bool) { return Hide(0); }

DramaChoices::ItemType DramaChoices::GetSelectedItem() const
{
    ItemType selected = ItemType::None;
    // The map runs in slot order, so if both answers were tapped the later slot wins.
    for (const auto& [slot, item] : _choiceItems)
        if (item && item->IsSelected())
            selected = slot;
    return selected;
}

void DramaChoices::Clean()
{
    SetDisplayImportant(false);
    SetDisplayLayout(false);
    // The map is emptied before the items are destroyed, so no later call can reach them through
    // it.
    for (const auto& [slot, item] : std::exchange(_choiceItems, {}))
        if (item)
            item->GetSceneObject()->Destroy();
}

void DramaChoices::SetDisplayLayout(bool active)
{
    UIUtil::SetDisplay(_layoutOne, active);
    for (const auto& parent : _layoutTwo)
        UIUtil::SetDisplay(parent, active);
    UIUtil::SetDisplay(_bgNormal, active);
}

void DramaChoices::SetDisplayImportant(bool active)
{
    UIUtil::SetDisplay(_charaRoot, active);
    UIUtil::SetDisplay(_importantWindow, active);
}

} // namespace App
