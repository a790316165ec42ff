/*
 * Lets the player pick one of several remembered words and gives back its ItemType. Show keeps the
 * words in _keywordParams, then alternates between SelectState and ConfirmState until the pick is
 * confirmed; a cancel leads back to the slots. The button handlers leave their answer in _selected
 * or _confirmation, and the routines look at those fields once a frame. Each state therefore
 * resets its own field before it starts waiting.
 */
#include "drama/keyword/DramaKeywordChoice.hpp"

#include "audio/AudioManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/keyword/DramaKeywordChoiceItem.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/stage/DramaResourceHolder.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaKeywordChoice)

namespace
{

using Cue = SeMap::BundleCue;

// As a routine of its own, the sound can join the slots' clips in one Zip and come in 0.4 seconds
// later without holding them up.
Routine PlaySeDelay(Cue cue, float delay)
{
    co_yield Seconds{delay};
    AudioManager::PlaySe(cue);
}

void PlayThenLoop(ClipPlayer* player, std::string_view clip)
{
    UIUtil::Restart(player, clip);
    UIUtil::PlaySafeQueued(player, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

} // namespace

void DramaKeywordChoice::LocatorItem::Bind(SceneFields& fields) { fields.Bind(NAMED(Root, KeywordChoiceItems)); }

void DramaKeywordChoice::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_infoRoot, _selectRoot, _confirmRoot, _locatorItems, _bookImages, _heroImages,
        _confirmRubyKeyword, _confirmDescription, _decideButton, _cancelButton, _infoAnimation, _confirmAnimation,
        _confirmButtonAnimation));
}

void DramaKeywordChoice::OnAwake()
{
    UIUtil::AddListener(_decideButton, {this, &DramaKeywordChoice::OnTapDecide});
    UIUtil::AddListener(_cancelButton, {this, &DramaKeywordChoice::OnTapCancel});
    DramaPart::OnAwake();
}

Reply<DramaCommandChoices::ItemType> DramaKeywordChoice::Show(std::vector<KeywordParameter> keywords)
{
    _keywordParams = std::move(keywords);
    // An empty list ends here as well, since none_of is true for it. That keeps count in
    // SelectState at 1 or more, which its count - 1 relies on.
    if (std::ranges::none_of(_keywordParams, &KeywordParameter::HasKeyword))
        co_return DramaCommandChoices::ItemType::None;
    AudioManager::PlayDucking();
    Setup();
    PlayThenLoop(_infoAnimation, "Default");
    while (true)
    {
        co_yield SelectState();
        co_yield ConfirmState();
        if (_confirmation == Confirmation::Decided)
            break;
        PlayThenLoop(_infoAnimation, "Back");
    }
    co_yield UIUtil::WaitForPlayAnimation(_infoAnimation, "Out");
    UIUtil::SetDisplay(_infoRoot, false);
    // SelectState ends only once _selected is 0 or more, and OnTapSlot stores only an index whose
    // word passes HasKeyword, so the result here is not None.
    co_return _keywordParams[size_t(_selected)].ItemType;
}

void DramaKeywordChoice::Setup()
{
    KeywordPage::ShowBook(_bookImages);
    const auto holder = DramaSystem::Instance()->DramaResourceHolder();
    if (const auto hero = holder ? holder->GetCharaImage(DramaResourceHolder::HeroCharaId) : nullptr)
        for (const auto& image : _heroImages)
            image->SetPicture(hero);
    UIUtil::SetDisplay(_selectRoot, false);
    UIUtil::SetDisplay(_confirmRoot, false);
    UIUtil::SetDisplay(_infoRoot, true);
}

Routine DramaKeywordChoice::SelectState()
{
    _selected = -1;
    const size_t count = std::min(_keywordParams.size(), _locatorItems.size());
    // Layouts are ordered by their number of slots: three words take _locatorItems[2], and words
    // beyond the last layout are not offered. The layout must hold at least count slots, because
    // the loop below indexes it without a check.
    const LocatorItem& layout = _locatorItems[count - 1];
    for (const LocatorItem& other : _locatorItems)
        UIUtil::SetDisplay(other.Root, &other == &layout);
    UIUtil::SetDisplay(_selectRoot, true);

    std::vector<Routine> coming;
    coming.push_back(PlaySeDelay(Cue::Se_VarnelKeyword_Use_In_01, 0.4f));
    for (size_t i = 0; i < count; ++i)
    {
        const auto& slot = layout.KeywordChoiceItems[i];
        slot->SetKeyword(int(i), _keywordParams[i].Id, _keywordParams[i].Level, {this, &DramaKeywordChoice::OnTapSlot});
        coming.push_back(slot->ShowSelect());
    }
    co_yield Zip(std::move(coming));
    co_yield Seconds{0.2f};
    // A tap may already have set _selected, as SetKeyword enables the buttons before ShowSelect
    // plays; then this loop ends at once.
    while (_selected < 0)
        co_yield Frame{};

    AudioManager::PlaySe(Cue::Se_VarnelKeyword_Tap);
    std::vector<Routine> going;
    going.push_back(UIUtil::WaitForPlayAnimation(_infoAnimation, "Select"));
    for (const auto& slot : layout.KeywordChoiceItems)
        going.push_back(slot->Index() == _selected ? slot->Select() : slot->Hide());
    co_yield Zip(std::move(going));
    UIUtil::SetDisplay(_selectRoot, false);
}

Routine DramaKeywordChoice::ConfirmState()
{
    const KeywordParameter& word = _keywordParams[size_t(_selected)];
    UIUtil::SetDisplay(_confirmRoot, true);
    SetConfirmation(Confirmation::Open);
    _confirmRubyKeyword->SetKeyword(word.Id, word.Level);
    UIUtil::SetText(_confirmDescription, Text(word.Description));

    const auto together = [this](Routine word, const char* buttons, const char* all)
    {
        std::vector<Routine> routines;
        routines.push_back(std::move(word));
        routines.push_back(UIUtil::WaitForPlayAnimation(_confirmButtonAnimation, buttons));
        routines.push_back(UIUtil::WaitForPlayAnimation(_confirmAnimation, all));
        return Zip(std::move(routines));
    };
    co_yield together(_confirmRubyKeyword->ShowConfirm(), "In", "Default");
    while (_confirmation == Confirmation::Open)
        co_yield Frame{};
    if (_confirmation == Confirmation::Decided)
    {
        AudioManager::PlaySe(Cue::Se_VarnelKeyword_Fix);
        co_yield together(_confirmRubyKeyword->Select(), "Select", "Out");
    }
    else
    {
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cancel);
        co_yield together(_confirmRubyKeyword->Back(), "Out", "Out");
    }
    UIUtil::SetDisplay(_confirmRoot, false);
    AudioManager::StopDucking();
}

// A blank slot answers with a message and leaves _selected alone, so the wait goes on. Otherwise
// the first tap counts: once _selected is 0 or more, a second slot cannot replace it.
void DramaKeywordChoice::OnTapSlot(int index)
{
    if (!_keywordParams[size_t(index)].HasKeyword())
        SimpleInformation::Tell(MstMessageTypeEnum::MsgKeywordNotSelectable, 0.5f);
    else if (_selected < 0)
        _selected = index;
}

// The buttons can be pressed only while the state is Open, so the first answer disables both and
// the other one cannot overwrite it.
void DramaKeywordChoice::SetConfirmation(Confirmation confirmation)
{
    _confirmation = confirmation;
    UIUtil::SetButtonInteractable(_decideButton, confirmation == Confirmation::Open);
    UIUtil::SetButtonInteractable(_cancelButton, confirmation == Confirmation::Open);
}

Routine DramaKeywordChoice::ForceHide(bool)
{
    UIUtil::SetDisplay(_infoRoot, false);
    AudioManager::StopDucking();
    co_yield Frame{};
}

} // namespace App
