#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/protocol/present.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What was taken out of the box before, as the server tells it.
class PresentBoxHistoryDialogContent final : public DialogContent
{
public:
    static Routine Show(List<Ref<PresentInfo>> presents);
    void Initialize(List<Ref<PresentInfo>> presents);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid, _empty)); }

    Handle<QelUIEndlessGrid> _grid;
    Handle<SceneObject> _empty;
    List<Ref<PresentInfo>> _presents;
};

} // namespace App
