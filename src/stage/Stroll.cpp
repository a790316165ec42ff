#include "stage/Stroll.hpp"

#include "core/define/TagDefine.hpp"
#include "engine/Clock.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(Stroll)

void Stroll::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_stick, _leader, _followers, _hint));
    fields.BindOperations(this, NAMED(&Stroll::OnTouch));
}

void Stroll::EachFrame()
{
    constexpr float speed = 4.5f, apart = 1.8f;
    const auto show = [](const NavigationAgent& figure, bool isWalking)
    { figure.Get<ClipPlayer>()->CrossFade(isWalking ? "Run" : "Idle", 0.15f); };
    show(*_leader, _controller.IsMove());
    _controller.Update(_leader, speed, 1, Clock::DeltaTime());
    Vector3 place = _leader->GetTransform()->Position();
    for (const auto& follower : _followers)
    {
        if ((follower->GetTransform()->Position() - place).Length() > apart)
            follower->SetDestination(place);
        else
            follower->ResetPath();
        show(*follower, follower->HasPath());
        place = follower->GetTransform()->Position();
    }
}

void Stroll::OnTouch(Collider* other)
{
    if (other->GetSceneObject()->Tag == TagDefine::Player)
        _hint->SetActive(true);
}

} // namespace App
