#pragma once
#include "battle/BattleNews.hpp"
#include "battle/hud/CharacterUi.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/text/QelUITextAnimation.hpp"

#include <optional>

namespace App
{

// A number or a word that flies up from somebody. It is used again and again; the fight waits as long as one is seen.
class FlyText final : public CharacterUi
{
public:
    // The callback comes once, also when the text is cut off.
    void Initialize(App::EntityActor* entityActor, Callback<void()> finishAction);
    void SetValue(const FlyTextData& dataSet); // throws for an unknown kind of text
    void Finish();

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void WhenDisabled() override;
    SceneObject* ChooseLook() const;
    void SetDamage(int64_t value) const;
    void SetText(const std::vector<Handle<Label>>& labels, const std::string& text) const;
    void SetAttribution(MstAttributionEnum attribution) const;
    void SetAnimationSpeed(float speed) const;
    Routine Play();

    Handle<SceneObject> _root;
    Handle<SceneObject> _nullDamage, _nullWeak, _nullCritical, _nullCriticalWeak, _nullRegist, _nullHeal, _nullBuff,
        _nullDebuff, _nullAttributionDown, _nullBreak, _nullBreakCritical, _nullRemove; // the looks
    std::vector<Handle<Label>> _textDamage, _textString;
    std::vector<Handle<QelUITextAnimation>> _textAnimations;
    std::vector<Handle<Image>> _imageAttributions;

    FlyTextData _dataSet;
    Handle<SceneObject> _look;
    Callback<void()> _finishAction;
    std::optional<BattleNews::Hold> _hold; // while it is on its way
};

} // namespace App
