/*
 * Keeps one handler for each layer and position, makes or reuses it when a command places a
 * character, and shows or hides characters in groups. The map owns the handlers, so a handle from
 * GetCharacter lasts only until that place is cleared or given another body.
 */
#include "drama/portrait/DramaChara.hpp"

#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

HOVRA_COMPONENT(DramaChara)

void DramaChara::SetDramaChara(const Ref<const DramaCommandChara>& command)
{
    const auto drama = DramaSystem::Instance();
    const auto positions = drama ? drama->DramaPosition() : nullptr;
    // Without a drama there is no place either, so the return below also guards the later use of
    // drama.
    const Handle<SceneObject> place = positions ? positions->GetPosition(command->Layer, command->Position) : nullptr;
    const auto body = Resource.Get(command->BodyId);
    if (!body || !place)
        return;
    // This inserts an empty entry if there is none, so it comes after the checks: the loops below
    // use each handler without testing it.
    auto& chara = _charas[{command->Layer, command->Position}];
    if (!chara || !chara->IsSameBody(command->BodyId))
    {
        // Destroys the old handler first; assignment alone would build the new one while the old
        // still stood there.
        chara = nullptr;
        chara = std::make_unique<CharaHandler>(*command, place, body);
    }
    const auto depthOfField = drama->DramaDepthOfField();
    chara->Setup(command->FaceId,
        depthOfField ? depthOfField->GetDofBlurObservable(command->Layer, command->Position) : nullptr);
}

Handle<DramaChara::CharaHandler> DramaChara::GetCharacter(LayerType layer, LayerPositionType position) const
{
    const auto found = _charas.find({layer, position});
    return found == _charas.end() ? nullptr : found->second.get();
}

Routine DramaChara::SetVisibilityKneeUps(bool isActive)
{
    std::vector<Routine> all;
    for (const auto& [place, chara] : _charas)
        if (chara->IsKneeUp())
            all.push_back(chara->ControlVisibility(isActive, false, OptionType::None, 0));
    // Zip runs the collected routines side by side rather than one after another.
    co_yield Zip(std::move(all));
}

Routine DramaChara::ForceHide(bool immediately)
{
    std::vector<Routine> all;
    for (const auto& [place, chara] : _charas)
        all.push_back(chara->ControlVisibility(false, !immediately, OptionType::None, 0));
    co_yield Zip(std::move(all));
}

} // namespace App
