#include "dialogs/Screen.hpp"

#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"

namespace App
{

namespace
{

Routine Leave(SceneDefine::StaticScene scene)
{
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SequenceManager::Instance()->Load(SceneDefine::GetName(scene));
}

} // namespace

void Screen::GoTo(SceneDefine::StaticScene scene) { SequenceManager::Instance()->Run(Leave(scene)); }

void Screen::OnBackKey()
{
    if (!NowLoading::Instance()->IsShow()) // its cover takes the taps, too
        OnTapBack();
}

} // namespace App
