/*
 * Runs the steps before the first turn as a chain of states, where each routine names the next one
 * as its last act: the opening, enemies joining, the first strike, the rescue and Finish. What is
 * to happen is read from BattleCore's setting, while the templates only add pictures.
 * NormalBattleSystem and BattleCore have to be in place before the first state runs. Stop breaks
 * the chain by destroying the component's object.
 */
#include "battle/flow/BattleStart.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "records/audio/cues.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(BattleStart)

using BattleConstants::EncountType;

namespace
{

// A template with the clips "In", "Default" and "Out"; none when the scene leaves it out.
Handle<ClipPlayer> Show(const Ref<const Template>& source, SceneObject* root)
{
    return source ? Instantiate(source, root)->Get<ClipPlayer>() : nullptr;
}

// The handle is tested again after the wait, since the object may have been destroyed while "In"
// was playing.
Routine PlayIn(Handle<ClipPlayer> production)
{
    co_yield UIUtil::WaitForPlayAnimation(production, "In");
    if (production)
        production->Play("Default");
}

} // namespace

void BattleStart::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_cutinEncount, _enemyLink, _firstAttack, _firstAttack02, _firstAttack03,
        _nullCutinEncount, _nullFirstAttack, _nullEnemyLink));
}

// The handlers have to be registered before the first state is entered. Idle and Finish have none.
void BattleStart::WhenStarted()
{
    _stateMachine.Register(State::CutScene, {this, &BattleStart::UpdateCutScene});
    _stateMachine.Register(State::EnemyLink, {this, &BattleStart::UpdateEnemyLink});
    _stateMachine.Register(State::FirstAttack, {this, &BattleStart::UpdateFirstAttack});
    _stateMachine.Register(State::Rescue, {this, &BattleStart::UpdateRescue});
    _stateMachine.Next(State::CutScene);
}

void BattleStart::WhenDestroyed()
{
    // The loaded template is held as long as this component lives, because the opening is made
    // from it. There is nothing to give back when no cutscene was loaded.
    if (_loadState)
        _loadState->Unload();
}

// ---- the opening

Routine BattleStart::UpdateCutScene()
{
    const auto system = NormalBattleSystem::Instance();
    const auto world = BattleCore::Instance();
    // The names of the enemies are held back until the opening is over, and released further down
    // on both paths, with a cutscene or without.
    BattleNews::OnEnemyNamesPaused(true);
    if (_cutinEncount)
        Instantiate(_cutinEncount, _nullCutinEncount);
    if (world->IsSeen())
        co_yield CreateOpeningCutScene(world->Setting->BattleCutsceneId);
    system->SetOverlayImageEnable(false);
    if (_openingCutScene)
        co_yield _openingCutScene->WaitForAnimation();
    else // everybody comes all the same
        for (const auto mark : {OpeningCutScene::Mark::Enemies, OpeningCutScene::Mark::Party})
            OpeningCutScene::OnNotify(mark);
    BattleNews::OnEnemyNamesPaused(false);
    // The order list is made once everybody has come. The state changes only after it has been
    // shown and all figures stand idle, so nobody joins in or strikes during an entrance.
    system->CreateActiveOrderList();
    co_yield BattleNews::Wait(BattleNews::Show::Order);
    co_yield world->WaitForAllIdle();
    _stateMachine.Next(State::EnemyLink);
}

// Ids below 1 take the built-in path, so a setting with id 0 still gets an opening. Each early
// return leaves _openingCutScene empty, and UpdateCutScene then goes on without it.
Routine BattleStart::CreateOpeningCutScene(int64_t cutsceneId)
{
    const auto row = Master().Get<MstBattleCutsceneRecord>().Get(cutsceneId);
    const std::string path = cutsceneId < 1 ? "Timeline/Battle/Opening/OP_10000/OP_10000"
                                            : FieldOf(row, &MstBattleCutsceneRecord::OpeningPath);
    if (path.empty() || !AssetManager::Exists())
        co_return;
    _loadState = AssetManager::Instance()->Load<Template>(path);
    co_yield _loadState;
    if (_loadState->IsError())
        co_return;
    // Placed under its own root and initialized here, before UpdateCutScene waits for its
    // animation.
    _openingCutScene =
        Instantiate<OpeningCutScene>(_loadState->Result(), BattleCore::Instance()->OpeningCutSceneRoot());
    _openingCutScene->Initialize();
}

Routine BattleStart::Out()
{
    // There may never have been an opening, or it may be gone already; either way there is nothing
    // to end.
    if (!_openingCutScene)
        co_return;
    co_yield _openingCutScene->EndAnimation();
    _openingCutScene->GetSceneObject()->Destroy();
}

void BattleStart::Stop()
{
    if (_openingCutScene)
        _openingCutScene->Hide();
    // The camera is switched back here because Stop can come while UpdateEnemyLink has it on, and
    // that routine then never reaches its own reset.
    BattleCore::Instance()->SetEnemyLinkCamera(false);
    GetSceneObject()->Destroy();
}

// ---- those who join in

Routine BattleStart::UpdateEnemyLink()
{
    constexpr float LastSeconds = 0.25f;
    const auto system = NormalBattleSystem::Instance();
    // Enemies join here only if groups are left over and the battle does not bring them in waves.
    if (system->IsRestEneset() && BattleCore::Instance()->Setting->SpawnType != BattleConstants::SpawnType::Wave)
    {
        const auto production = Show(_enemyLink, _nullEnemyLink);
        if (production)
        {
            AudioManager::PlaySe(SeMap::BundleCue::Se_Link_Battle);
            co_yield PlayIn(production);
            // The camera moves only when there is a production to go with it. The enemies are
            // placed in either case.
            BattleCore::Instance()->SetEnemyLinkCamera(true);
        }
        co_yield system->InstantiateAllEnemy();
        if (production)
        {
            // The camera stays a quarter of a second longer on the new enemies before it returns
            // and "Out" plays.
            co_yield Seconds(LastSeconds);
            BattleCore::Instance()->SetEnemyLinkCamera(false);
            co_yield UIUtil::WaitForPlayAnimation(production, "Out");
            production->GetSceneObject()->Destroy();
        }
    }
    _stateMachine.Next(State::FirstAttack);
}

// ---- the first strike

void BattleStart::AnnounceSpecialFirstAttack(int64_t styleId)
{
    const MasterdataAccessor& master = Master();
    // The way leads from the style to its first attack ability and on to the ability's own row. If
    // a link is missing nothing is announced, but the strike still happens.
    const auto special = GetFirstAttackAbility(master.Get<MstPlayerStyleRecord>().Get(styleId));
    const auto ability = special ? master.Get<MstAbilityRecord>().Get(special->AbilityId) : nullptr;
    if (ability)
        BattleNews::OnAbility({.EntityActor = BattleCore::Instance()->GetPlayerActor(styleId),
            .Text = ability->DisplayName,
            .Category = GetAbilityCategoryRecord(ability, master),
            .CutIn = true,
            .IsFirstAttack = true});
}

Routine BattleStart::UpdateFirstAttack()
{
    const auto world = BattleCore::Instance();
    const BattleBasicData& setting = *world->Setting;
    // A type outside the range stops the battle's start with an exception. Max itself passes and
    // is then treated like any other type that is not preemptive.
    if (setting.EncountType < EncountType::Normal || setting.EncountType > EncountType::Max)
        throw std::out_of_range("EncountType");
    // Normal and surrounding encounters have no first strike and go straight on.
    if (setting.EncountType != EncountType::PreemptiveAttack)
    {
        _stateMachine.Next(State::Rescue);
        co_return;
    }
    const int64_t special = setting.SpecialFirstAttackStyleId;
    if (world->IsSeen())
        AudioManager::PlaySe(
            special != 0 ? SeMap::BundleCue::Se_First_Attack_Special : SeMap::BundleCue::Se_First_Attack);
    if (special != 0)
        AnnounceSpecialFirstAttack(special);
    // Somebody's own first attack wins over the other two: with a style id of 5 the third template
    // is shown even if ValidPreemptiveAction is set.
    const auto production = Show(special != 0 ? _firstAttack03
            : setting.ValidPreemptiveAction   ? _firstAttack02
                                              : _firstAttack,
        _nullFirstAttack);
    if (production)
        co_yield PlayIn(production);

    const Handle<SceneObject> slash =
        world->CreateCommonVfx(MstBattleCommonVfxTypeEnum::FirstAttackSlash, world->ObjectRoot());
    // The strike hits the whole enemy side at a rate from the system parameters, whether or not
    // anything is shown. The abilities for a first attack are invoked only after it.
    world->AddDamageAll(
        0, BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::PreemptiveAttackDamageRate), ActorGroup::Enemy);
    world->InvokeEveryoneAbility(MstAbilityTriggerEnum::FirstAttack);
    // The leader's figure may be missing, and then the strike goes without its animation.
    if (CharacterActor* leader = FigureOf(world->GetLeaderPlayerActor()))
        co_yield leader->PlayFirstAttackAnimation();
    if (production)
    {
        co_yield UIUtil::WaitForPlayAnimation(production, "Out");
        production->GetSceneObject()->Destroy();
    }
    if (slash)
        slash->Destroy();
    // Figures still reacting to the blow have to come to rest before the chain goes on towards the
    // first turn.
    co_yield world->WaitForAllIdle();
    _stateMachine.Next(State::Rescue);
}

// ---- whoever has come to somebody's rescue sees what for

Routine BattleStart::UpdateRescue()
{
    const auto& rescue = BattleCore::Instance()->Setting->BattleRescueData;
    // Most of the setting works without rescue data, so null is tested before asking for the
    // effect.
    if (rescue && rescue->IsRescueEffect())
    {
        BattleNews::OnRescue(*rescue);
        co_yield BattleNews::Wait(BattleNews::Show::CutIn);
    }
    // Reached with or without a rescue. IsFinish reports this state, so whoever waits for the
    // opening is released here.
    _stateMachine.Next(State::Finish);
}

} // namespace App
