/*
 * Carries a cut-in from Start to its end: PlayToEnd runs the derived Play and then sets
 * _isFinished, which WaitForFinish and IsFinish look at. ComeIn, WaitForTap and GoOut are the
 * steps a Play is put together from, in that order.
 */
#include "wall/show/WallDefenseCutin.hpp"

#include "audio/AudioManager.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

void WallDefenseCutin::Bind(SceneFields& fields) { fields.Bind(NAMED(_simpleAnimation, _skipScreen, _tapScreen)); }

void WallDefenseCutin::WhenCreated()
{
    UIUtil::SetDisplay(_simpleAnimation, false);
    UIUtil::SetDisplay(_tapScreen, false);
}

Routine WallDefenseCutin::WaitForFinish()
{
    while (!_isFinished)
        co_yield Frame();
}

Routine WallDefenseCutin::PlayToEnd()
{
    co_yield Play();
    // Set only when Play has returned, as the maker may destroy the object from then on.
    _isFinished = true;
}

Routine WallDefenseCutin::ComeIn(SeMap::BundleCue sound)
{
    AudioManager::PlaySe(sound);
    UIUtil::SetDisplay(_simpleAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "In");
    co_yield Seconds{1};
}

Routine WallDefenseCutin::WaitForTap()
{
    UIUtil::SetDisplay(_tapScreen, true);
    _skipScreen->Show();
    while (!_skipScreen->IsSkipped())
        co_yield Frame();
    UIUtil::SetDisplay(_tapScreen, false);
}

Routine WallDefenseCutin::GoOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out");
    UIUtil::SetDisplay(_simpleAnimation, false);
}

} // namespace App
