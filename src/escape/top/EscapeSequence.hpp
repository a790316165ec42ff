#pragma once
#include "dialogs/TaskComponent.hpp"
#include "escape/top/EscapeCanvas.hpp"

namespace App
{

// The Tideline, the scene Escape: it leads from the arrival into one of the caves, and away.
class EscapeSequence final : public TaskComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root2D, _escapeCanvas)); }
    void WhenCreated() override;
    void WhenStarted() override { Do({this, &EscapeSequence::Open}); }

    Routine Open();
    Routine ShowAllClear(); // once, when the player has come out of the last cave
    Routine Enter(int64_t dungeonId);
    void Leave(Way way);
    void GotoShop();
    void GotoEventPlace(); // on the coast, or on the tour that is on

    Handle<SceneObject> _root2D;
    Handle<EscapeCanvas> _escapeCanvas;
    Ref<const MstEscapeRecord> _escapeRecord;
};

} // namespace App
