#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// What is seen on the way from the home to the story's map, on the loading cover.
class HomeToDungeonSelectLoading final : public QelComponent, public NowLoading::IAnimContent
{
public:
    void StartFadeIn() override
    {
        _animation->Stop();
        _animation->Restart("In");
        _animation->PlayQueued("Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
    void StartFadeOut() override
    {
        _animation->Stop();
        _animation->Restart("Out");
    }
    float GetFadeInSec() override { return UIUtil::GetAnimLength(_animation, "In"); }
    float GetFadeOutSec() override { return UIUtil::GetAnimLength(_animation, "Out"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation;
};

HOVRA_COMPONENT(HomeToDungeonSelectLoading)

} // namespace App
