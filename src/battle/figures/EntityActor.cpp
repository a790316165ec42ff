/*
 * Ties a status to something visible on the field: it turns the status's events into effects,
 * poses and floating text, tells where the figure stands and from which side it is met, and
 * measures its model. SetStatus wires the events, OnStart hooks up the work of each frame and
 * announces the figure to BattleCore, and WhenDestroyed takes the announcement back. Visibility
 * goes through UpdateRenderer, which acts when the wanted state differs from the present one.
 * Queued text waits until the figure has appeared once. TakeModel settles the model's size before
 * it builds the touch body and the camera point from it.
 */
#include "battle/figures/EntityActor.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "art/models/CharaShaderAnimation.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/define/LayerDefine.hpp"
#include "engine/camera/TargetGroup.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <random>

namespace App
{

HOVRA_COMPONENT(BattleModelInfo)

void EntityActor::SetStatus(const Ref<EntityStatus>& status)
{
    using Type = MstBattleCharaStatusTypeEnum;
    using Light = MstBattleCommonVfxTypeEnum;
    // Stored before the handlers are added, because several of them read `Status` when they fire.
    Status = status;
    status->SetFigure(this, {this, this});
    status->OnAttacked.Add({this, &EntityActor::WhenAttacked});
    status->OnHit.Add({this, &EntityActor::ShowHit});
    status->OnText.Add({this, [this](const FlyTextData& text) { AddFlyText(text); }});
    // The effect object is written back into the ailment's own data, so whoever holds that data
    // can reach it. It is null unless a subclass overrides PlayStatusVfx.
    status->OnAilment.Add({this, [this](StatusAilmentData& ailment)
        { ailment.VfxObject = PlayStatusVfx(Type::Ailment, ailment.StatusAilment); }});
    // A status effect shows twice: as an object kept in its data, and as a short burst that
    // PlayCommonVfx takes away after two seconds.
    status->OnEffect.Add({this, [this](StatusEffectData& effect)
        {
            effect.VfxObject = PlayStatusVfx(effect.IsUp() ? Type::Buff : Type::Debuff, MstStatusAilmentEnum::None);
            PlayCommonVfx(effect.IsUp() ? Light::Buff : Light::Debuff);
        }});
    status->OnUpdateStatusAilment.Add({this, [this] { SetOffsetEnable(!Status->IsOffsetOffByStatusAliment()); }});
    status->OnCured.Add({this, [this](MstStatusAilmentEnum ailment) { WhenRecovered({ailment}); }});
    status->OnBroken.Add({this, &EntityActor::WhenBroken});
    status->OnDoomed.Add({this, &EntityActor::ShowDoom});
}

void EntityActor::OnAwake()
{
    Actor::OnAwake();
    // Made on awakening, so that both roots exist by the time OnStart and UpdateRenderer run.
    _cameraRoot = new SceneObject("CameraRoot", GetSceneObject());
    _objectRoot = new SceneObject("ObjectRoot", GetSceneObject());
}

void EntityActor::OnStart()
{
    OnLateUpdate.Add({this, &EntityActor::UpdateFlyText});
    OnUpdate.Add({this, &EntityActor::UpdateRenderer});
    // A killed object marks its status dead without going through Die, so OnDie isn't called on
    // this path. The status may still be missing here.
    OnKill.Add({this, [this] { Status ? Status->SetDead() : void(); }});
    // Set before the battle is told, so that whoever hears of it already finds IsSpawned true.
    // WhenDestroyed relies on the same flag.
    _isSpawned = true;
    if (const auto world = BattleCore::Instance())
        world->NotifyEntitySpawned(this);
}

void EntityActor::WhenDestroyed()
{
    // A figure that never started was never announced, so it isn't withdrawn either. Exists is
    // asked first because the battle may go before its figures do.
    if (_isSpawned && BattleCore::Exists())
        BattleCore::Instance()->NotifyEntityDespawned(this);
    Actor::WhenDestroyed();
}

void EntityActor::Die()
{
    if (Status->IsDead())
        return;
    // Marked dead before OnDie, so a further call of Die from within it returns at the check
    // above.
    Status->SetDead();
    OnDie();
}

// ---- where it stands

Vector3 EntityActor::GetPosition() const
{
    const Vector3 place = GetTransform()->Position();
    // Height is dropped so that distances and angles are measured on the ground. Code that moves
    // the figure has to take Y from the transform instead.
    return {place.X, 0, place.Z};
}

MstBattleDirectionEnum EntityActor::GetDirection(const EntityActor* attacker) const
{
    return attacker ? GetDirection(attacker->GetPosition()) : MstBattleDirectionEnum::Invalid;
}

MstBattleDirectionEnum EntityActor::GetDirection(Vector3 place) const
{
    const Vector3 way = (place - GetPosition()).Normalized();
    const Vector3 ahead = GetTransform()->ForwardDirection();
    // The angle between the way to the place and the figure's forward direction. Facing +Z from
    // the origin, a place at (2, 0, 0) gives a dot product of 0, thus 90 degrees and Side; (0, 0,
    // -2) gives -1, thus 180 degrees and Back. The clamp matters because rounding may push the
    // product just past 1, where acos yields NaN; both comparisons would then fail and the answer
    // would be Back.
    const float degrees = std::acos(std::clamp(Vector3::Dot(way, ahead), -1.0f, 1.0f)) / DegreesToRadians;
    return degrees < 45 ? MstBattleDirectionEnum::Front
        : degrees < 135 ? MstBattleDirectionEnum::Side
                        : MstBattleDirectionEnum::Back;
}

bool EntityActor::IsDirection(const EntityActor* attacker, MstBattleDirectionEnum direction) const
{
    return attacker && GetDirection(attacker) == direction;
}

float EntityActor::ColliderRadius() const
{
    constexpr float Least = 0.5f, Adjust = 0.2f;
    // A little slimmer than the model, but not below 0.5: a radius of 1.5 gives 1.3, while 0.6
    // would give 0.4 and is raised to 0.5.
    return _modelInfo ? std::max(Least, BattleModelRadius() - Adjust) : Least;
}

SceneObject* EntityActor::TransOffset() const
{
    SceneObject* const offset = _modelInfo ? _modelInfo->TransOffset : nullptr;
    return offset ? offset : GetSceneObject();
}

void EntityActor::InitCameraTargetPoint()
{
    SceneObject* const model = _modelInfo ? _modelInfo->GetSceneObject() : GetSceneObject();
    const float half = BattleModelHeight() / 2;
    auto* point = new SceneObject("TargetPoint_" + GetSceneObject()->Name, model);
    // The point sits at half the model's height and is scaled by the same half, so a model of
    // height 2 is looked at from height 1 with scale 1.
    point->GetTransform()->SetLocalPosition({0, half, 0});
    point->GetTransform()->SetLocalScale(One * half);
    _target = new SceneObject("TargetGroup_" + GetSceneObject()->Name, model);
    _target->Add<TargetGroup>()->Members.push_back({point});
    if (SelectActorCamera)
        SelectActorCamera->Follow = SelectActorCamera->LookAt = _target;
}

// Models that tell no size are measured.
void EntityActor::TakeModel(SceneObject* model)
{
    if (model)
    {
        _modelInfo = model->Get<BattleModelInfo>();
        if (const auto renderer = model->GetInChildren<MeshRenderer>(true); !_modelInfo && renderer)
        {
            const float ground = GetTransform()->Position().Y;
            // Starting at the ground keeps the height from going negative, even if all points lie
            // below it.
            float top = ground;
            for (const Vector3 point : renderer->GetTriangles().Points)
                top = std::max(top, renderer->GetTransform()->World().Point(point).Y);
            _modelInfo = model->Add<BattleModelInfo>();
            _modelInfo->Height = top - ground;
            // With the ground at 0, a highest point of 3 and a renderer radius of 2, the height
            // becomes 3 and the radius min(2, 3) / 2 = 1.
            _modelInfo->Radius = std::min(renderer->Radius(), _modelInfo->Height) / 2;
        }
        _shaderAnim = model->Get<CharaShaderAnimation>();
        // UpdateRenderer acts on changes alone, so a model that arrives while the figure is hidden
        // has to be given the present state here.
        ActorModelUtil::SetRendererEnable(model, _isRendererEnable);
        InitMaterialColor();
        AddBody();
    }
    InitCameraTargetPoint();
}

// What fingers touch. Effects find the model's nodes by name, so it must not be called like one.
void EntityActor::AddBody()
{
    auto* body = new SceneObject("Touch", GetSceneObject());
    body->Layer = LayerDefine::Entity;
    auto* collider = body->Add<Collider>();
    collider->Shape = Collider::Form::Capsule;
    collider->Radius = BattleModelRadius();
    collider->Height = BattleModelHeight();
    // Raised by half its height, so that the capsule stands on the figure's origin instead of
    // being centred on it.
    collider->Centre = {0, BattleModelHeight() / 2, 0};
}

// ---- numbers and words

void EntityActor::AddFlyText(FlyTextData data)
{
    if (BattleNews::OnFlyText.IsEmpty()) // nobody would see it, or wait for it
        return;
    const auto world = BattleCore::Instance();
    data.Scale = One * (world ? world->FlyTextScale() : 1);
    _flyTexts.push_back(std::move(data));
}

void EntityActor::UpdateFlyText()
{
    constexpr float Interval = 0.15f;
    // Time also gathers while the queue is empty, so the first text after a pause starts without
    // delay. Those behind it follow more than 0.15 s apart.
    _flyTextInterval += Time->DeltaTime;
    if (_flyTextInterval <= Interval || _flyTexts.empty() || !_hasAppeared)
        return;
    CreateFlyText(std::move(_flyTexts.front()));
    _flyTexts.pop_front();
    _flyTextInterval = 0;
}

// Numbers climb, to the left and to the right by turns; words stand in a column.
void EntityActor::CreateFlyText(FlyTextData data)
{
    constexpr int Places = 5;
    static std::minstd_rand Sideways; // for looks alone: no lottery knows of it
    const bool isNumber = data.Type == FlyTextData::TextType::Normal;
    int& place = isNumber ? _numberPlace : _wordPlace;
    if (isNumber)
    {
        const float side = place == 0 ? 0 : std::uniform_real_distribution(50.0f, 100.0f)(Sideways);
        // Place 0 is centred at height 0, place 1 goes 50 to 100 to the left at 40, place 2 as far
        // to the right at 80, and so on up to place 4 at 160. Then it starts over.
        data.Offset = {place % 2 == 1 ? -side : side, 40.0f * float(place)};
    }
    else
        data.Offset = {0, 35.0f * float(place) - 100};
    place = (place + 1) % Places;
    // Counted before the listener is called, so the count is right even if the listener reports
    // the end at once.
    ++_flyTextCounter;
    BattleNews::OnFlyText(this, data, {this, &EntityActor::FinishFlyText});
}

void EntityActor::FinishFlyText()
{
    // Numbers and words share one count, so both columns start from the bottom again once the last
    // text of either kind has gone.
    if (--_flyTextCounter <= 0)
        _numberPlace = _wordPlace = 0;
}

Routine EntityActor::WaitForFlyText()
{
    // A figure that hasn't appeared yet keeps its queue, so this goes on waiting until it does.
    while (!_flyTexts.empty())
        co_yield Frame();
}

// ---- how it is seen

void EntityActor::SetSelectActorCameraActive(bool isActive)
{
    if (SelectActorCamera)
        SelectActorCamera->GetSceneObject()->SetActive(isActive);
}

void EntityActor::SetHitSignActive(bool isActive)
{
    // Repeated calls with the same value send no news and don't start the blinking afresh.
    if (_isHitSign == isActive)
        return;
    _isHitSign = isActive;
    BattleNews::OnHitSign(this, isActive);
    SetRimBlinkRed(isActive);
}

void EntityActor::PlayCommonVfx(MstBattleCommonVfxTypeEnum type)
{
    constexpr float LifeTime = 2;
    const auto core = BattleCore::Instance();
    // Hung below the object root, so the effect is hidden whenever that root is.
    if (SceneObject* effect = core && core->IsSeen() ? core->CreateCommonVfx(type, _objectRoot) : nullptr)
        core->DestroyLater(effect, LifeTime);
}

void EntityActor::SetTargetActive(bool isActive) { BattleNews::OnTargetSign(this, isActive); }

void EntityActor::InitMaterialColor()
{
    _baseColor.Initialize(GetSceneObject(), "_ShadowColor");
    _emissiveColor.Initialize(GetSceneObject(), "_EmissionColor");
    _rimLightColor.Initialize(GetSceneObject(), "_LimLightColor");
    _rimLightColor.SetFloat("_LimLightMul", 1);
}

void EntityActor::ResetAllMaterialColor() const
{
    for (const MaterialColor* color : {&_baseColor, &_emissiveColor, &_rimLightColor})
        color->ResetMaterialColor();
}

void EntityActor::SetRimBlinkRed(bool isOn) const
{
    // A broken figure is left alone whether red is switched on or off, which keeps the yellow
    // blinking of the break. For a dead one, a request to blink turns the blinking off.
    if (_shaderAnim && !(Status && Status->IsBreak()))
        _shaderAnim->SetRimBlink(isOn && !IsNullOrDead(this),
            {.Color = Colour(1, 0, 0), .MinIntensity = 0.25f, .MaxIntensity = 0.55f, .AnimSec = 0.5f});
}

void EntityActor::SetRimBlinkYellow(bool isOn) const
{
    if (_shaderAnim)
        _shaderAnim->SetRimBlink(isOn && !IsNullOrDead(this),
            {.Color = Colour::Of(0xF0C800), .MinIntensity = 0.2f, .MaxIntensity = 0.5f, .AnimSec = 0.25f});
}

void EntityActor::UpdateRenderer()
{
    const bool isWanted = IsRendererWanted();
    // Sticks once set: a figure that is hidden again later still lets its text fly. The bare
    // request counts too, even if IsRendererWanted refuses it.
    _hasAppeared |= isWanted || _isRequestRendererEnable;
    if (isWanted == _isRendererEnable)
        return;
    _isRendererEnable = isWanted;
    ActorModelUtil::SetRendererEnable(GetSceneObject(), isWanted);
    // Written on a change alone, so another owner such as FighterCameras can switch this root for
    // a while without being overruled in the next frame.
    _objectRoot->SetActive(isWanted);
    WhenRendererChanged(isWanted);
}

} // namespace App
