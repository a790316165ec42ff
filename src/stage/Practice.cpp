#include "stage/Practice.hpp"

#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Clock.hpp"
#include "ui/input/TouchUtil.hpp"

namespace App
{

HOVRA_COMPONENT(Practice)

void Practice::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_stick, _figure, _sparks, _reached, _struck));
    fields.BindOperations(this, NAMED(&Practice::OnTouch, &Practice::OnTapStrike));
}

void Practice::WhenStarted()
{
    _stick->AddController(&_controller);
    _stick->SetDisplayCursor(true);
    _controller.OnTap.Add({this, &Practice::OnTap});
    _figure->Get<ClipPlayer>()->OnEvent.Add({this, &Practice::Hit});
}

void Practice::EachFrame()
{
    constexpr float speed = 4.5f;
    const Handle<ClipPlayer> clips = _figure->Get<ClipPlayer>();
    if (!clips->IsFinished("Attack"))
        return;
    clips->CrossFade(_controller.IsMove() ? "Run" : "Idle", 0.15f);
    _controller.Update(_figure, speed, 1, Clock::DeltaTime());
}

void Practice::OnTouch(Collider* other)
{
    _reached->Text = other->GetSceneObject()->Name;
    _reached->GetSceneObject()->Parent()->SetActive(true);
}

void Practice::OnTap(Vector2 pixel)
{
    const auto hits = TouchUtil::FindInSpace(*Camera::Main(), pixel, 100, LayerDefine::EntityMask);
    SetSceneObjectActive(FindObjectInChildren(_foe, "Aim"), false);
    _foe = hits.empty() ? nullptr : hits.front().What->GetSceneObject();
    SetSceneObjectActive(FindObjectInChildren(_foe, "Aim"), true);
}

void Practice::OnTapStrike()
{
    Transform* self = _figure->GetTransform();
    if (_foe)
    {
        const Vector3 way = _foe->GetTransform()->Position() - self->Position();
        self->SetLocalRotation(Quaternion::LookAt({way.X, 0, way.Z}));
    }
    _figure->Get<ClipPlayer>()->CrossFade("Attack", 0.07f);
}

void Practice::Hit(const ClipEvent& event)
{
    constexpr int hitEvent = 50;
    constexpr float reach = 3;
    if (event.Number != hitEvent || !_foe
        || (_foe->GetTransform()->Position() - _figure->GetTransform()->Position()).Length() > reach)
        return;
    const Handle<ClipPlayer> clips = _foe->Get<ClipPlayer>();
    clips->CrossFade("KnockBack", 0.03f);
    clips->PlayQueued("Idle", ClipPlayer::QueueMode::CompleteOthers);
    _sparks->GetTransform()->SetPosition(_foe->GetTransform()->Position() + Up);
    _sparks->Play();
    _struck->SetActive(true);
}

} // namespace App
