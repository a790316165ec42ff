#include "dialogs/Screen.hpp"

#include "dialogs/NowLoading.hpp"

namespace App
{

namespace
{

Routine Leave(Way way)
{
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    const auto scenes = SequenceManager::Instance();
    scenes->SetTemporaryObject(std::move(way.Told));
    scenes->Load(SceneDefine::GetName(way.Scene));
}

} // namespace

void Screen::GoTo(Way way) { SequenceManager::Instance()->Run(Leave(std::move(way))); }

void Screen::OnBackKey()
{
    if (!NowLoading::Instance()->IsShow()) // its cover takes the taps, too
        OnTapBack();
}

} // namespace App
