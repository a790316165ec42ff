/*
 * Plays the book's movements as routines on two clip players, one for how the book lies and one
 * for its cover and leaves. A movement first stops both players, then runs its clips and mostly
 * ends in a loop that holds the pose. The canvas has to keep the routine running, and a skip works
 * on the same two players from outside.
 */
#include "book/VarnelBook.hpp"

#include "audio/AudioManager.hpp"
#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(VarnelBook)

namespace
{

void PlayPageTurn() { AudioManager::PlaySe(SeMap::BundleCue::Se_PageTurn_01); }

} // namespace

void VarnelBook::Bind(SceneFields& fields) { fields.Bind(NAMED(_rootAnimation, _bookAnimation, _openEffect)); }

void VarnelBook::SetBookVisible(bool isVisible) { UIUtil::SetDisplay(_bookAnimation, isVisible); }

Routine VarnelBook::PlayAnimation(AnimationState animState, bool force)
{
    if (animState == _animState && !force)
        co_return;
    // Set anew for each movement, so a skip of the last one doesn't cut this one short.
    _isSkip = false;
    _animState = animState;
    // Otherwise the loop of the last state would run on in a player that the new state doesn't
    // use.
    UIUtil::StopSafe(_rootAnimation);
    UIUtil::StopSafe(_bookAnimation);

    switch (animState)
    {
    case AnimationState::VarnelIn:
        UIUtil::PlaySafe(_bookAnimation, "Default");
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "Default");
        UIUtil::PlaySafe(_rootAnimation, "CloseLoop");
        break;
    case AnimationState::KeywordList:
    case AnimationState::RedoList:
        // The effect stays on while the book lies open; the way back to the top turns it off.
        UIUtil::SetDisplay(_openEffect, true);
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "CloseToOpen");
        PlayPageTurn();
        UIUtil::PlaySafe(_rootAnimation, "OpenLoop");
        co_yield OpenBook();
        break;
    case AnimationState::KeywordListToTop:
    case AnimationState::RedoListToTop:
        UIUtil::SetDisplay(_openEffect, false);
        // Not waited for, so the cover closes while the root moves back. Only the root's clip sets
        // the time.
        UIUtil::PlaySafe(_bookAnimation, "Close01");
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "OpenToClose");
        UIUtil::PlaySafe(_rootAnimation, "CloseLoop");
        UIUtil::PlaySafe(_bookAnimation, "Default");
        break;
    case AnimationState::ScenarioList: co_yield OpenBook(); break;
    case AnimationState::ScenarioListToTop:
        co_yield UIUtil::WaitForPlayAnimation(_bookAnimation, "Close01");
        UIUtil::PlaySafe(_bookAnimation, "Default");
        break;
    case AnimationState::CloseLoop:
        UIUtil::PlaySafe(_rootAnimation, "CloseLoop");
        UIUtil::PlaySafe(_bookAnimation, "Default");
        break;
    case AnimationState::QuestResult:
        UIUtil::PlaySafe(_bookAnimation, "Default");
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "OpenIn");
        PlayPageTurn();
        UIUtil::SetDisplay(_openEffect, true);
        // A skip during "OpenIn" has already put both players into their open loops. Going on
        // would open the book a second time.
        if (_isSkip)
            break;
        UIUtil::PlaySafe(_rootAnimation, "OpenLoop");
        co_yield OpenBook();
        break;
    case AnimationState::VarnelOpenIn:
        UIUtil::SetDisplay(_openEffect, true);
        PlayPageTurn();
        co_yield OpenBook();
        break;
    case AnimationState::VarnelOpen:
        UIUtil::SetDisplay(_openEffect, true);
        // Stands open at once, with no clip to wait for.
        UIUtil::Restart(_rootAnimation, "OpenLoop");
        UIUtil::Restart(_bookAnimation, "Open01_Idle");
        break;
    case AnimationState::None: break;
    }
}

Routine VarnelBook::OpenBook()
{
    co_yield UIUtil::WaitForPlayAnimation(_bookAnimation, "Open01");
    UIUtil::PlaySafe(_bookAnimation, "Open01_Idle");
}

void VarnelBook::SkipAnimation()
{
    // Works once for each movement, and only for the result's.
    if (_isSkip || _animState != AnimationState::QuestResult)
        return;
    _isSkip = true;
    // The same two loops that the movement ends in, reached at once.
    UIUtil::Restart(_bookAnimation, "Open01_Idle");
    UIUtil::Restart(_rootAnimation, "OpenLoop");
}

} // namespace App
