/*
 * Builds the place a story plays in, a room that can stand in front of it, and the weather
 * effects. SetBackground first changes the place, then builds or scraps the room; while a room
 * stands, the place and the knee-up portraits are hidden. Place and room each have a slot with an
 * id and an object, and the old object is cleared before the slot is filled again. Weather is
 * apart from both: _activeEffects lists what has been started and not yet stopped.
 */
#include "drama/place/DramaBackground.hpp"

#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/place/IDramaEffectPlayer.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaChara.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaBackground)

void DramaBackground::BackgroundInfo::Clear()
{
    BgId = 0;
    if (BgObj)
        BgObj->Destroy();
    BgObj = nullptr;
}

void DramaBackground::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backgroundTop, _roomTop));
    fields.BindOptional(NAMED(_nowhere));
}

void DramaBackground::Clean()
{
    _bgInfo.Clear();
    UIUtil::SetDisplay(_nowhere, true);
}

DramaInstanceResource& DramaBackground::EnvironmentPrefabResource()
{
    // Made on first use, because its parent _backgroundTop is not bound yet when this part is
    // constructed. Don't call it before Bind.
    if (!_environmentInstanceResource)
        _environmentInstanceResource.emplace(DramaResourceType::EnvironmentEffect, _backgroundTop);
    return *_environmentInstanceResource;
}

// ---- places and rooms

Routine DramaBackground::SetBackground(Ref<const DramaCommandBackground> command)
{
    using RoomControl = DramaCommandBackground::RoomControlType;
    switch (GetAssetType(Master().Get<MstDramaBackgroundRecord>(), command->BgId))
    {
    case MstDramaAssetTypeEnum::BasePrefab: co_yield ChangePlace(command->BgId); break;
    case MstDramaAssetTypeEnum::RenderTexture:
        if (const auto drama = DramaSystem::Instance())
            drama->SetBackgroundRenderImage(true);
        break;
    default: break; // rooms have an id of their own
    }
    if (command->RoomControl == RoomControl::In)
        co_yield BuildRoom(command->RoomId);
    else if (command->RoomControl == RoomControl::Out)
        co_yield ScrapRoom();
    // Even a command that changes nothing takes a frame.
    co_yield Frame{};
}

Routine DramaBackground::ChangePlace(int64_t backgroundId)
{
    if (_bgInfo.BgId == backgroundId)
        co_return;
    // The room goes before the new template is looked up, so it is gone even if the place turns
    // out to have none.
    co_yield ScrapRoom();
    const auto source = BackgroundPrefabResource.Get(backgroundId);
    if (!source || !_backgroundTop)
        co_return;
    if (const auto drama = DramaSystem::Instance())
        drama->SetBackgroundRenderImage(false);
    _bgInfo.Clear();
    _bgInfo = {backgroundId, Instantiate(source, _backgroundTop)};
    UIUtil::SetDisplay(_nowhere, false);
    ShowPlace(true);
}

void DramaBackground::ShowPlace(bool isShown)
{
    if (_bgInfo.BgObj)
        _bgInfo.BgObj->SetActive(isShown);
}

Routine DramaBackground::ShowKneeUps(bool isShown)
{
    const auto drama = DramaSystem::Instance();
    if (const auto people = drama ? drama->DramaChara() : nullptr)
        co_yield people->SetVisibilityKneeUps(isShown);
}

Routine DramaBackground::BuildRoom(int64_t roomId)
{
    if (const auto source = BackgroundPrefabResource.Get(roomId); source && _roomTop)
    {
        // Scrapping the old room brings the place and the portraits back, so they have to be
        // hidden after it and not before.
        co_yield ScrapRoom();
        _bgRoomInfo = {roomId, Instantiate(source, _roomTop)};
        ShowPlace(false);
        co_yield ShowKneeUps(false);
    }
    const auto drama = DramaSystem::Instance();
    // This also runs when the room has no template: the root is still moved to the camera's
    // position, and a room already standing moves with it.
    if (const auto camera = drama ? drama->DramaCamera() : nullptr; camera && _roomTop)
        _roomTop->GetTransform()->SetPosition(camera->GetPreCommandCameraPosition());
}

Routine DramaBackground::ScrapRoom()
{
    // Without a room the place is left as it is, neither shown nor hidden.
    if (!_bgRoomInfo.BgId || !_bgRoomInfo.BgObj)
        co_return;
    ShowPlace(true);
    co_yield ShowKneeUps(true);
    _bgRoomInfo.Clear();
}

// ---- weather

Routine DramaBackground::StartEnvironmentEffect(int64_t environmentId, bool forceSkip)
{
    const Handle<SceneObject> effect = EnvironmentPrefabResource().Get(environmentId);
    // An effect that is still on the list is not started a second time.
    if (!effect || std::ranges::find(_activeEffects, effect) != _activeEffects.end())
        co_return;
    effect->SetActive(false); // one that is still going begins anew
    effect->SetActive(true);
    _activeEffects.push_back(effect);
    const auto player = effect->Get<IDramaEffectPlayer>();
    if (!player)
        co_return;
    // When the story is skipped, an effect that ends by itself is stopped at once, while a looping
    // one has to start, since it would still be going at this point.
    if (forceSkip && !player->IsLoop())
    {
        co_yield StopEnvironmentEffect(environmentId, true);
        co_return;
    }
    player->Play();
    co_yield player->WaitForPlayEnd();
}

Routine DramaBackground::StopEnvironmentEffect(int64_t environmentId, bool forceSkip)
{
    std::vector<Handle<SceneObject>> ending;
    // An id of 0 stops everything. The list is emptied before any waiting, so whatever is on it
    // afterwards was started anew. An effect that isn't on the list is left alone.
    if (environmentId == 0)
        ending = std::exchange(_activeEffects, {});
    else if (const auto effect = EnvironmentPrefabResource().Get(environmentId); std::erase(_activeEffects, effect) > 0)
        ending = {effect};

    std::vector<Routine> waits;
    for (const auto& effect : ending)
        if (const auto player = effect ? effect->Get<IDramaEffectPlayer>() : nullptr)
        {
            // The players are all told to stop first and then waited for together, so the wait is
            // as long as the slowest. Effects without a player are switched off right away.
            player->Stop();
            if (!forceSkip)
                waits.push_back(player->WaitForStopEnd());
        }
        else if (effect)
            effect->SetActive(false);
    if (!waits.empty())
        co_yield Zip(std::move(waits));
    for (const auto& effect : ending)
        if (effect && std::ranges::find(_activeEffects, effect) == _activeEffects.end()) // else it has come again
            effect->SetActive(false);
}

} // namespace App
