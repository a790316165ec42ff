#pragma once
#include "book/IEventSystemVarnel.hpp"
#include "core/QelComponent.hpp"
#include "dialogs/Screen.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class VarnelCanvas;
struct VarnelEntry;

// The record book's own scene. It leads back home, unless a ribbon has opened a town or the player wants to go
// elsewhere.
class VarnelSequence final : public QelComponent, public IEventSystemVarnel
{
public:
    void CloseVarnel() override;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_varnelCanvas));
        fields.BindOptional(NAMED(_root2D, _root3D, _rootBook3D, _isRecollection));
    }
    void WhenStarted() override { Run(Open()); }

    Routine Open();
    void SetUpVarnel(const VarnelEntry& entry);
    Routine ShowDestinyRedo();
    void SetDisplay(bool isShown);
    void OnTranslateScene(Way way);

    Handle<VarnelCanvas> _varnelCanvas;
    Handle<SceneObject> _root2D, _root3D, _rootBook3D;
    bool _isRecollection = false; // after the service's end
    bool _isIdle = false; // the player may leave
};

} // namespace App
