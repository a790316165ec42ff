#include "dialogs/Screen.hpp"

#include "dialogs/NowLoading.hpp"

namespace App
{

namespace
{

Routine Leave(Way way)
{
    const auto loading = NowLoading::Instance();
    if (!loading->IsShow()) // else with what lies there already
        loading->Show();
    co_yield loading->WaitFinish();
    const auto scenes = SequenceManager::Instance();
    scenes->SetTemporaryObject(std::move(way.Told));
    scenes->Load(SceneDefine::GetName(way.Scene));
}

} // namespace

void Screen::GoTo(Way way) { SequenceManager::Instance()->Run(Leave(std::move(way))); }

Routine Screen::OpenOver(Way way)
{
    const auto scenes = SequenceManager::Instance();
    scenes->SetTemporaryObject(std::move(way.Told));
    return scenes->LoadAdditiveAsync(SceneDefine::GetName(way.Scene));
}

void Screen::OnBackKey()
{
    if (!NowLoading::Instance()->IsShow()) // its cover takes the taps, too
        OnTapBack();
}

} // namespace App
