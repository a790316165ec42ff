#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

namespace App
{

// Lays banners over the fight. All but a new phase and a flash hold it until they have gone.
class BattleCutIns final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_critical, _enemyAttack, _phase, _rescue, _escape, _flash));
    }
    void WhenCreated() override;
    template <class T, class... Args>
    void Show(const Ref<const Template>& source, Args&&... args);
    void ShowEscape();
    void ShowFlash();

    Ref<const Template> _critical, _enemyAttack, _phase, _rescue, _escape, _flash;
    Handle<SceneObject> _light; // of a flash
};

} // namespace App
