/*
 * Holds the figures of a battle and steers what is shown around them. Figures come in and go out
 * through the two Notify methods, and the searches for counters, pursuits and threatened areas run
 * over that list. Each update compares the phase with the last one announced, while longer steps
 * such as the initial damage are routines that wait for their scenes and banners. The scene mode
 * and the skip flag decide which groups of objects and which buttons are visible.
 */
#include "battle/world/BattleCore.hpp"

#include "art/battle/BattleFormation.hpp"
#include "battle/BattleNews.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/flow/BattleStart.hpp"
#include "battle/productions/BattleInitialDamage.hpp"
#include "battle/world/HexArea.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/ground/NavigationMesh.hpp"

#include <algorithm>
#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(BattleCore)

namespace
{

Routine ShowRecovery(Handle<EntityActor> foe)
{
    co_yield Seconds(1.3f); // until the banner lets it be seen
    // The foe may have gone during the wait, so the handle is tested only now.
    if (foe)
        foe->PlayCommonVfx(MstBattleCommonVfxTypeEnum::Buff02);
}

} // namespace

void BattleCore::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_playerActor, _enemyActor, _characterRoot, _objectRoot, _uiRoot, _characterUiRoot,
        _nullNormal, _nullCommon, _battleFormationSet, _battleStart, _nullBattleStart, _nullOpeningCutScene,
        _buttonSkip, _buttonFullScreenSkip));
    fields.BindOperations(this, NAMED(&BattleCore::OnClickSkip));
    BindCameras(fields);
    BindEffects(fields);
    BindInterludes(fields);
}

void BattleCore::OnStart()
{
    if (_objectRoot)
        _hexAreas = _objectRoot->GetAllInChildren<HexArea>(true);
    PreparePools(_objectRoot);
    OnUpdate.Add({this, &BattleCore::UpdatePhase});
    BattleNews::OnOverDrivePoints.Add({this, &BattleCore::ShowOverDrivePoints});
}

void BattleCore::ShowOverDrivePoints(EntityStatus* status, int32_t points)
{
    constexpr int32_t Most = 16; // that can be told apart
    if (const EntityActor* figure = status->EntityActor())
        Run(CreateOverDrivePoint(figure->GetSceneObject(), std::min(points, Most),
            figure->GetTransform()->Position() + Up * (figure->BattleModelHeight() / 2)));
}

// Several phases in one frame are told as one, and those of a scene or a game of the hand after it.
void BattleCore::UpdatePhase()
{
    // While a scene keeps this from going on, _shownPhaseNo stays behind, so the first update
    // afterwards catches up. If the phase went from 1 to 3 meanwhile, only 3 is announced.
    if (IsBurstSlash() || IsCutScene() || _shownPhaseNo == GetPhaseNo())
        return;
    // A former value of 0 means no phase has been announced yet; the opening one comes without the
    // recovery effect.
    const bool isFirst = std::exchange(_shownPhaseNo, GetPhaseNo()) == 0;
    BattleNews::OnPhase(_shownPhaseNo);
    if (!isFirst && LeaderEnemy())
        Run(ShowRecovery(LeaderEnemy()->EntityActor()));
}

Routine BattleCore::WaitAndDestroy(Handle<SceneObject> object, float seconds)
{
    co_yield Seconds(seconds);
    if (object)
        object->Destroy();
}

// ---- the figures

void BattleCore::NotifyEntitySpawned(EntityActor* entity)
{
    // Listed before anybody is told, so that listeners already find the figure in Characters().
    _entities.push_back(entity);
    OnEntitySpawned(entity);
    BattleNews::OnSpawned(entity);
}

void BattleCore::NotifyEntityDespawned(EntityActor* entity)
{
    // Told while the figure is still in the list, the reverse of spawning.
    OnEntityDespawned(entity);
    // Handles whose figure is already gone are swept out as well.
    std::erase_if(_entities, [entity](const auto& other) { return !other || other == entity; });
}

std::vector<CharacterActor*> BattleCore::Characters() const
{
    std::vector<CharacterActor*> characters;
    // Keeps only those entities that are characters; a handle that has become empty fails the cast
    // and is left out.
    for (const auto& entity : _entities)
        if (auto* character = dynamic_cast<CharacterActor*>(static_cast<EntityActor*>(entity)))
            characters.push_back(character);
    return characters;
}

bool BattleCore::CheckAllIdle() const
{
    // Dead or missing figures don't hold up the wait, and with no characters at all the answer is
    // true.
    return std::ranges::all_of(
        Characters(), [](const CharacterActor* figure) { return IsNullOrDead(figure) || figure->IsIdleState(); });
}

Routine BattleCore::WaitForAllIdle()
{
    // Checked before the first wait, so if everybody is idle no frame is lost.
    while (!CheckAllIdle())
        co_yield Frame();
}

template <class F>
BattleCore::Strikers BattleCore::FindStrikers(ActorGroup group, const CharacterActor* attacker, F&& abilitiesOf) const
{
    Strikers strikers;
    // The attacker never answers its own attack, and whoever is asleep, stunned, broken or down
    // can't strike. A figure appears once for each fitting ability, so two abilities make two
    // pairs.
    for (CharacterActor* figure : Characters())
        if (figure != attacker && figure->Group == group && App::IsAlive(figure) && !figure->Status->IsInvalidAction())
            for (const auto& element : abilitiesOf(figure))
                strikers.emplace_back(figure, element);
    return strikers;
}

BattleCore::Strikers BattleCore::GetCounterCharacterActors(const CharacterActor* attacker) const
{
    if (IsNullOrDead(attacker))
        return {};
    return FindStrikers(
        attacker->EnemyActorGroup, attacker, [](CharacterActor* figure) { return figure->GetValidAbilityCounter(); });
}

BattleCore::Strikers BattleCore::GetPursuitCharacterActors(
    const CharacterActor* attacker, const EntityActor* target) const
{
    // Pursuit comes from the attacker's own side, while counters come from its enemies; an attack
    // within one group draws no pursuit.
    if (IsNullOrDead(attacker) || IsNullOrDead(target) || attacker->Group == target->Group)
        return {};
    return FindStrikers(attacker->Group, attacker,
        [target](CharacterActor* figure) { return figure->GetValidAbilityPursuit(target->Status.get()); });
}

bool BattleCore::IsInDamageArea(const CharacterActor& attacker) const
{
    return std::ranges::any_of(_entities, [&](const auto& entity) { return attacker.IsInDamageArea(entity); });
}

bool BattleCore::IsInCautionArea(const EntityActor& target) const
{
    // Both must hold for the same figure: its current skill calls for caution and its own area
    // covers the target.
    return std::ranges::any_of(Characters(), [&](const CharacterActor* figure)
        { return IsCaution(figure->CurrentSkillRecord()) && figure->IsInDamageArea(&target); });
}

std::optional<Vector3> BattleCore::GetLocalLimitPos(
    const MstSkillRecord& skill, int32_t offset, int32_t expansion) const
{
    auto shape = GetSkillShape(&skill, expansion);
    if (!shape)
        return std::nullopt;
    // The offset has to be set before LimitZ is asked, as the limit is read from the shape that
    // carries it.
    shape->Offset = offset;
    return Vector3(0, 0, shape->LimitZ());
}

// ---- the start

BattleStart* BattleCore::CreateBattleStart()
{
    // Without a template a bare object gets the component, so the caller receives a BattleStart
    // either way.
    return _battleStart ? static_cast<BattleStart*>(Instantiate<BattleStart>(_battleStart, _nullBattleStart))
                        : (new SceneObject("BattleStart", _nullBattleStart))->Add<BattleStart>();
}

void BattleCore::OpenBreakInfoWindow(const EntityActor* target)
{
    if (target && target->Group == ActorGroup::Enemy && target->Status->GetBaseBreakPoint() > 0)
        BattleNews::OnBreakInfo(target->Status.get());
}

// Its scene deals it; where nobody would see one it just happens.
Routine BattleCore::CreateInitialDamage(InitialDamage damage)
{
    SetOverDriveSceneMode(OverDriveSceneMode::TimeLine);
    Ref<LoadState<Template>> loadState;
    Handle<BattleInitialDamage> scene;
    // When nobody sees it nothing is loaded; both handles stay empty and the damage is dealt
    // directly further down.
    if (IsSeen())
    {
        loadState = AssetManager::Instance()->Load<Template>("Timeline/Battle/InitialDamage/InitialDamage01");
        co_yield loadState;
    }
    // A failed load ends up on the same path as an unseen battle, so the damage isn't lost with
    // the scene.
    if (loadState && !loadState->IsError())
    {
        scene = Instantiate<BattleInitialDamage>(loadState->Result(), _nullOpeningCutScene);
        scene->Initialize(damage);
        co_yield scene->WaitForCutScene();
    }
    // The two kinds without a case of news go straight on; an unknown one throws, which leaves the
    // routine before any damage is dealt here.
    switch (damage.DispType)
    {
    case InitialDamage::DisplayType::None:
    case InitialDamage::DisplayType::MercuryCannonNormal: break;
    case InitialDamage::DisplayType::MercuryCannonCritical: BattleNews::OnCritical(false); break;
    case InitialDamage::DisplayType::MercuryCannonSpecial: BattleNews::OnCritical(true); break;
    default: throw std::out_of_range("DisplayType");
    }
    // Any cut-in announced above has to finish before the field comes back.
    co_yield BattleNews::Wait(BattleNews::Show::CutIn);
    // The mode is still Damage when this routine ends; it does not return to None here.
    SetOverDriveSceneMode(OverDriveSceneMode::Damage); // the field again, with the numbers
    if (scene)
    {
        co_yield scene->WaitForDamageEffect();
        scene->GetSceneObject()->Destroy();
    }
    else
        AddDamageAll(damage.DamageValue, damage.DamageRate, ActorGroup::Enemy);
    // Last, after the scene made from the template has been destroyed; a failed load is released
    // too.
    if (loadState)
        loadState->Unload();
    co_yield Frame();
}

Routine BattleCore::AddTurnCount(int32_t add)
{
    Clock.PlayTurn += add;
    // A TurnLimit of 0 or less means there is none to announce. With a limit of 20 and PlayTurn
    // now at 7, it tells of 13.
    if (Clock.TurnLimit > 0)
        BattleNews::OnTurnsLeft(Clock.TurnLimit - Clock.PlayTurn);
    co_yield BattleNews::Wait(BattleNews::Show::Turns);
}

void BattleCore::OnClickSkip()
{
    SetSkipEnable(false);
    // Once set, later calls of SetSkipEnable(true) no longer bring the buttons back.
    _isSkip = true;
}

void BattleCore::SetSkipEnable(bool isShown)
{
    for (const auto& control : {_buttonSkip, _buttonFullScreenSkip})
        SetSceneObjectActive(control, isShown && !_isSkip);
}

// ---- what is shown

void BattleCore::SetOverDriveSceneMode(OverDriveSceneMode mode)
{
    // Spares the objects a second switching when the mode is already set.
    if (mode == _overDriveSceneMode)
        return;
    // None shows both groups, Damage only the common one and TimeLine neither.
    SetDispNormal(mode == OverDriveSceneMode::None);
    SetDispCommon(mode != OverDriveSceneMode::TimeLine);
    _overDriveSceneMode = mode;
}

void BattleCore::SetDispNormal(bool isShown) const
{
    for (const auto& object : _nullNormal)
        object->SetActive(isShown);
}

void BattleCore::SetDispCommon(bool isShown) const
{
    for (const auto& object : _nullCommon)
        object->SetActive(isShown);
}

} // namespace App
