/*
 * Plays the result of a rarity rise as a scene of its own, for the style and rarity given in the
 * scene's fields, and shows the closing object once the result reports that it is done.
 */
#include "dialogs/NowLoading.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "growth/stars/RarityBreakResult.hpp"

namespace App
{

// What a coat's memory leaves behind, without the memory: scenes/stage/NewStar.json
class NewStar final : public TaskComponent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_result, _over, _styleId, _rarityId)); }
    void WhenStarted() override { Do({this, &NewStar::Show}); }
    Routine Show()
    {
        const auto result = Instantiate<RarityBreakResult>(_result, GetSceneObject());
        result->Initialize(_styleId, _rarityId);
        while (!result->IsClose())
            co_yield Frame();
        // The result raises the loading display before it reports closed, so it is destroyed
        // behind that display.
        result->GetSceneObject()->Destroy();
        NowLoading::Instance()->Hide();
        UIUtil::SetDisplay(_over, true);
    }

    Ref<const Template> _result;
    Handle<SceneObject> _over;
    int64_t _styleId = 0, _rarityId = 0;
};

HOVRA_COMPONENT(NewStar)

} // namespace App
