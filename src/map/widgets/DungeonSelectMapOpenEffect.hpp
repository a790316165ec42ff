#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The banner of a world layer that has just been reached.
class DungeonSelectMapOpenEffect final : public QelComponent
{
public:
    Callback<void()> StartBlackInOut; // the moment at which the map may be changed behind black

    void Initialize(int64_t layerId);
    Routine Play();
    Routine PlaySimple();

private:
    void Bind(SceneFields& fields) override;
    void StartBlackInOutImpl() { StartBlackInOut(); }

    Handle<Label> _layerNameText, _layerNameEffText, _placeNameText, _placeNameEffText;
    Handle<ClipPlayer> _animation; // "Default"; "BlackOut", "In", "Out"
};

} // namespace App
