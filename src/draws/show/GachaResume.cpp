/*
 * Plays the sequence in which the wrapped units are opened. SetItems gives each one a staging, the
 * rarity it starts with and perhaps a better one it changes to later, and keeps the best of both
 * in _begin and _upGrade. SetTracks then mutes what doesn't fit, and while the sequence runs its
 * marks call OnMark, which sets off sounds, effects and items from those same values. Both setups
 * must therefore be done before the sequence is restarted.
 */
#include "draws/show/GachaResume.hpp"

#include "audio/AudioManager.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <array>

namespace App
{

HOVRA_COMPONENT(GachaResume)

namespace
{

using Cue = SeMap::BundleCue;

enum Mark // in the sequence's file
{
    Opening = 1,
    Opened,
    Changed
};

// By the film.
constexpr std::array FirstSounds{
    Cue::Se_Gacha_Resume_Open_01, Cue::Se_Gacha_Resume_Open_Gold_01, Cue::Se_Gacha_Resume_Open_Rainbow_01};
// Both arrays are indexed by the number of the MovieType, so their order must follow that enum.
constexpr std::array SecondSounds{
    Cue::Se_Gacha_Resume_Open_02, Cue::Se_Gacha_Resume_Open_Gold_02, Cue::Se_Gacha_Resume_Open_Rainbow_02};

// The one that the film has promised.
size_t ChooseDoor(const List<Ref<GachaOpenData>>& units, IRand& rand)
{
    // Finds the highest rank and picks at random among the units that have it. Ranks 1, 2, 0, 2
    // give the candidates 1 and 3.
    int best = 0;
    for (const auto& unit : units)
        best = std::max(best, unit->GetRank());
    // Which place is returned doesn't matter here, since Choose ignores the door for rank 0. An
    // empty list ends here too, before a random number is asked for out of none.
    if (best == 0)
        return 0;
    std::vector<size_t> candidates;
    for (size_t i = 0; i < units.size(); ++i)
        if (units[i]->GetRank() == best)
            candidates.push_back(i);
    return candidates[size_t(rand.NextInt(int32_t(candidates.size())))];
}

} // namespace

void GachaResume::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_director, _listItems, _touchBlock, _silverEffect, _goldEffect));
}

void GachaResume::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, [this] { _tap.Tap(); }});
    _director->OnMark.Add({this, &GachaResume::OnMark});
    _director->OnSkip.Add({this, &GachaResume::OnSkip});
}

Routine GachaResume::Play(List<Ref<GachaOpenData>> units, GachaMovie::Choice choice)
{
    SetItems(units, choice);
    SetTracks(units.size(), choice, std::ranges::any_of(units, [](const auto& unit) { return unit->IsRare; }));
    ShowEffect(Rarity::Normal);
    _director->Restart();
    co_yield Director::WaitForFinished(_director);
}

void GachaResume::SetItems(const List<Ref<GachaOpenData>>& units, GachaMovie::Choice choice)
{
    RandUtil rand;
    // Two units get the default staging and both are wrapped as styles, whatever they are.
    const bool isSettled = units.size() == 2; // the first draw of all
    const size_t door = ChooseDoor(units, rand);
    _movieType = choice.Movie;
    _begin = _upGrade = Rarity::Normal;
    for (size_t i = 0; i < _listItems.size(); ++i)
    {
        UIUtil::SetDisplay(_listItems[i], i < units.size());
        if (i >= units.size())
            continue;
        const auto staging = isSettled ? GachaResumeListItem::Staging()
                                       : GachaResumeListItem::Choose(*units[i], i == door, choice, rand);
        _listItems[i]->Initialize(isSettled || units[i]->IsStyle(), staging);
        // std::max goes by the order of the enum, so Rarity has to run from worst to best with
        // Normal first.
        _begin = std::max(_begin, staging.Begin);
        _upGrade = std::max(_upGrade, staging.UpGrade);
    }
}

void GachaResume::SetTracks(size_t count, GachaMovie::Choice choice, bool isRare)
{
    // Leaves one track of the list playing and mutes the others; chosen counts from zero.
    const auto choose = [this](std::initializer_list<const char*> tracks, size_t chosen)
    {
        for (size_t i = 0; i < tracks.size(); ++i)
            _director->SetMute(tracks.begin()[i], i != chosen);
    };
    // The two conditions add up to an index. A gold start without a change gives 0 + 2, so Skip03
    // plays; with a change as well it is 3, Skip04.
    choose({"Skip01", "Skip02", "Skip03", "Skip04"},
        (_upGrade != Rarity::Normal ? 1 : 0) + (_begin != Rarity::Normal ? 2 : 0));
    choose({"BlackIn", "WhiteIn"}, choice.IsSpecialMovie);
    // The order is reversed to what the names suggest: more than two units give index 1, so ten
    // play Resume01 and two play Resume05.
    choose({"Resume05", "Resume01"}, count > 2);
    choose({"ResumeBg05", "ResumeBg01"}, count > 2);
    choose({"Rarity01", "Rarity02", "Rarity03"}, size_t(choice.Movie));
    _director->SetMute("CrystalBall", !isRare);
}

void GachaResume::OnMark(const SequenceMark& mark)
{
    if (mark.Tag == Opening && !_isSkipped)
        AudioManager::PlaySe(FirstSounds[size_t(_movieType)]);
    if (mark.Tag == Opened)
    {
        AudioManager::PlaySe(SecondSounds[size_t(_movieType)]);
        ShowEffect(_begin);
        for (const auto& item : _listItems)
            item->Tremble();
    }
    // Without any better rarity to come, the last mark passes with no sound or effect.
    if (mark.Tag != Changed || _upGrade == Rarity::Normal)
        return;
    ShowEffect(_upGrade);
    // The sound is named one step above the effect: Gold plays the rainbow cue, Silver the gold
    // one.
    AudioManager::PlaySe(
        _upGrade == Rarity::Gold ? Cue::Se_Gacha_Resume_Change_Rainbow : Cue::Se_Gacha_Resume_Change_Gold);
    for (const auto& item : _listItems)
        item->UpGrade();
}

// Answer stands first so that it is called for each skip; behind the || it would be left out once
// _isSkipped is true.
void GachaResume::OnSkip(SequenceSkip& skip) { _isSkipped = _tap.Answer(skip) || _isSkipped; }

void GachaResume::ShowEffect(Rarity rarity)
{
    UIUtil::SetDisplay(_silverEffect, rarity == Rarity::Silver);
    UIUtil::SetDisplay(_goldEffect, rarity == Rarity::Gold);
}

} // namespace App
