/*
 * Builds the scene behind the wall screen and keeps it in step with the model's current target.
 * LoadField compares the wanted field, foe and companion with what is shown and replaces just what
 * differs, while ReSpawnCharacters makes the figures again in a field that stays. The spawning
 * methods clear the old figure, create the new one at its mark and return a routine that waits
 * until it is set up. _currentFieldTargetData tells what is shown and is empty during an exchange,
 * which also keeps taps from reaching a figure that is on its way.
 */
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/figures/DungeonPartyUnitActor.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "records/master/player_style.hpp"
#include "records/user/profile.hpp"
#include "wall/fight/WallDefenseWaveInfo.hpp"
#include "wall/WallDefenseFieldSetting.hpp"
#include "wall/WallDefenseSequence.hpp"

#include <algorithm>

namespace App
{

namespace
{

// An enemy id: the watchman is created the way foes are, although he stands at the friend's mark.
constexpr int64_t Watchman = 1130100101000;

bool IsGreat(const WallDefenseTargetData* target) // large enough to be seen from the wall
{
    const auto type = target ? target->GetEnemyTypeEnum() : MstWdEnemyTypeEnum::Invalid;
    return type == MstWdEnemyTypeEnum::Apostle || type == MstWdEnemyTypeEnum::Majin;
}

// Asked anew each time, because the setting changes with the field scene. Showing and camera
// switching allow for an empty one; spawning needs a loaded field.
Handle<WallDefenseFieldSetting> Field() { return WallDefenseSystem::Instance()->WallDefenseFieldSetting; }

// Accepts an empty handle, as on the first spawn, when there is no earlier figure.
void Clear(const auto& actor)
{
    if (actor)
        actor->Clear();
}

// Nobody walks here.
Routine WaitForFigure(Handle<DungeonCharaActor> actor, bool isTouchable)
{
    // The figure may be cleared while this waits, so the handle is tested in each round and once
    // more after the loop. An empty handle from the start ends the routine at once.
    while (actor && !actor->SetupFinished)
        co_yield Frame{};
    if (!actor)
        co_return;
    actor->GetTransform()->SetLocalPosition({});
    actor->GetTransform()->SetLocalRotation({});
    if (const auto agent = actor->Agent())
        agent->SetEnabled(false);
    // A tap is to hit nobody but a friend who has called for help; the other figures are spawned
    // as untouchable.
    if (const auto collider = actor->Get<Collider>())
        collider->SetEnabled(isTouchable);
}

} // namespace

Routine WallDefenseSequence::LoadField()
{
    // An open menu would lie over the change of field, so nothing starts until it reports that it
    // is closed.
    while (!_commonMenu->IsClose())
    {
        _commonMenu->ForceClose(); // as soon as it can: it may be about to open, or lie below a smaller one
        co_yield Frame{};
    }
    SetEnableTransition(false);
    const auto model = WallDefenseSystem::Instance();
    const auto target = model->GetFieldTargetData(), shown = _currentFieldTargetData;
    // True if just one of the two exists, or if both do and the value differs. With neither there
    // is no difference, and the getter isn't called on an empty one.
    const auto differs = [&](auto get)
    { return bool(target) != bool(shown) || (target && (target->*get)() != (shown->*get)()); };
    // Called even if the field stays the same, since ChooseWeather also sets _fieldStatus and may
    // prepare the effect for the end of a wave.
    const std::string field = "WallDefenseField_" + ChooseWeather(target);
    const bool isOtherField = field != _fieldScene.GetSceneName();
    // A great foe is spawned during a wave alone. A new field always needs it again, because its
    // mark belongs to the field; otherwise a different eneset decides.
    const bool isOtherFoe =
        model->IsArrivedWave() && IsGreat(target) && (isOtherField || differs(&WallDefenseTargetData::GetEnesetId));
    const bool isOtherCompanion = isOtherField || differs(&WallDefenseTargetData::GetUserId);

    if (isOtherFoe || isOtherCompanion)
        _currentFieldTargetData = nullptr; // until they stand there
    // A mere change of companion happens in view, without the loading screen.
    if (isOtherField || isOtherFoe)
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
    if (isOtherField)
    {
        co_yield _fieldScene.Unload(SceneDefine::GetName(SceneDefine::StaticScene::WallDefense));
        co_yield _fieldScene.Load("Scenes/WallDefense/" + field);
        // The camera comes with the field, so it can be handed over only after the load.
        _fieldTouch->SetCamera(Field()->Camera());
        co_yield SpawnPlayerActor();
    }
    if (isOtherFoe)
        co_yield SpawnEnemyActor(target->GetEnemyId());
    if (isOtherCompanion)
        co_yield SpawnCompanion(target);
    if (isOtherField || isOtherFoe)
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    if (isOtherFoe || isOtherCompanion)
        _currentFieldTargetData = target;
    SetEnableTransition(true);
}

// Chooses the last part of the scene's name. A wave that is here counts before news of one that
// has ended: a great foe gives its type's name, any other or no target gives "Enemy". With just
// the news it is "Apostle", and with neither "Sunny".
std::string WallDefenseSequence::ChooseWeather(const WallDefenseTargetData* target)
{
    const auto model = WallDefenseSystem::Instance();
    const bool isOver = std::ranges::any_of(model->HelpNotifications,
        [](const auto& news) { return news->NotificationType == WalldefenseHelpNotificationType::WaveEnd; });
    _fieldStatus = model->IsArrivedWave() || isOver ? FieldStatus::Wave : FieldStatus::Normal;
    if (_fieldStatus == FieldStatus::Normal)
        return "Sunny";
    if (model->IsArrivedWave())
        return IsGreat(target) ? std::string(NameOf(target->GetEnemyTypeEnum())) : "Enemy";
    _wallDefenseWaveInfo->PrepareEffectEnd();
    return "Apostle";
}

// ---- who stands there

Routine WallDefenseSequence::ReSpawnCharacters()
{
    // Works from what the field shows, not from the model's newest target; bringing in another one
    // is left to LoadField.
    const auto target = _currentFieldTargetData;
    co_yield SpawnPlayerActor();
    if (WallDefenseSystem::Instance()->IsArrivedWave() && IsGreat(target))
        co_yield SpawnEnemyActor(target->GetEnemyId());
    co_yield SpawnCompanion(target);
}

// Not a coroutine itself: the old figure is cleared and the new one created during the call, and
// just the waiting is left to the returned routine. The other two spawning methods work the same
// way.
Routine WallDefenseSequence::SpawnPlayerActor()
{
    Clear(_playerActor);
    _playerActor = CreatePerson(Hub()->User().Profile->PublicFavoriteStyle, Field()->PlayerRoot());
    return WaitForFigure(_playerActor, false);
}

Routine WallDefenseSequence::SpawnCompanion(Ref<WallDefenseTargetData> target)
{
    Clear(_friendActor);
    Clear(_watchmanActor);
    SceneObject* mark = Field()->FriendRoot();
    // The watchman steps in if there is no target, if it isn't a call for help, or if CreatePerson
    // finds no character for the style. So the mark isn't left empty.
    _friendActor = target && target->IsRelief() ? CreatePerson(target->GetStyleId(), mark) : nullptr;
    if (_friendActor)
        return WaitForFigure(_friendActor, true);
    return WaitForFigure(_watchmanActor = CreateFoe(Watchman, mark), false);
}

Routine WallDefenseSequence::SpawnEnemyActor(int64_t enemyId)
{
    Clear(_foeActor);
    return WaitForFigure(_foeActor = CreateFoe(enemyId, Field()->EnemyRoot()), false);
}

Handle<DungeonPartyUnitActor> WallDefenseSequence::CreatePerson(int64_t styleId, SceneObject* mark) const
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // The caller gets an empty handle, which WaitForFigure accepts: the player's mark then stays
    // empty, and a friend's goes to the watchman.
    if (FieldOf(style, &MstPlayerStyleRecord::CharaId) < 1)
        return {}; // without a coat, or in one that this edition doesn't know
    const Handle<DungeonPartyUnitActor> person = Instantiate<DungeonPartyUnitActor>(_charaActor, mark);
    person->Setup({.CharaId = FieldOf(style, &MstPlayerStyleRecord::CharaId),
        .StyleId = styleId,
        .WeaponId = GetDefaultWeaponId(style, master),
        .StartPosition = mark->GetTransform()->Position(),
        .StartRotation = mark->GetTransform()->Rotation()});
    return person;
}

Handle<DungeonEnemyActor> WallDefenseSequence::CreateFoe(int64_t enemyId, SceneObject* mark) const
{
    const Handle<DungeonEnemyActor> foe = Instantiate<DungeonEnemyActor>(_enemyActor, mark);
    foe->Setup({.EnemyId = enemyId,
        .StartPosition = mark->GetTransform()->Position(),
        .StartRotation = mark->GetTransform()->Rotation()});
    return foe;
}

void WallDefenseSequence::ResetAnimActors()
{
    // Any of these may be empty, for example the foe outside a wave, so each is tested first.
    for (const Handle<DungeonCharaActor> actor :
        {Handle<DungeonCharaActor>(_friendActor), {_watchmanActor}, {_foeActor}})
        if (actor)
            actor->ResetAnim();
}

// ---- what is seen of it

void WallDefenseSequence::ShowField(bool isShown)
{
    // Before the first field is loaded there is nothing to show or hide.
    if (const auto field = Field())
        UIUtil::SetDisplay(field->Root(), isShown);
    if (isShown)
        ResetAnimActors(); // motions stand still while they are hidden
}

void WallDefenseSequence::SetSelectCamera(bool isOn)
{
    if (const auto field = Field())
        UIUtil::SetDisplay(field->SelectCameraObj(), isOn);
}

void WallDefenseSequence::OnTapField(SceneObject* hit)
{
    using enum MstWdEnemyTypeEnum;
    const auto model = WallDefenseSystem::Instance();
    // A friend request needs a tap on the friend while the list of foes is open, and no Apostle or
    // Majin reported by the model. The target is tested too, because it is empty while LoadField
    // exchanges figures.
    if (_friendActor && hit == _friendActor->GetSceneObject() && _currentFieldTargetData
        && _stateMachine.IsState(State::TargetList) && !model->IsExistEnemyTypeAll(Apostle)
        && !model->IsExistEnemyTypeAll(Majin))
        RequestFriend(_currentFieldTargetData->GetUserId(), _currentFieldTargetData->GetStyleId());
}

} // namespace App
