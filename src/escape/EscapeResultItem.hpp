#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/event/EscapeResultData.hpp"
#include "kit/events/EscapeStepIcons.hpp"
#include "kit/marks/CombineText.hpp"
#include "ui/text/QelUITextAnimation.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// What an escape has brought: feathers, the breath and the speed that come of them, and crystals.
class EscapeResultItem final : public QelComponent
{
public:
    Routine Play(EscapeResultStartData setting);

    // Of so many crystals, those that were not picked up; `bonus` is what the crew's Glims make of all, in per cent.
    static int64_t GetTimeBonus(int64_t gained, int64_t found, int64_t bonus);

private:
    struct Gain // one thing that feathers bring, before and after
    {
        Handle<SceneObject> UpArrow;
        Handle<SceneObject> NextInfo, MaxInfo; // the change, or that there is no more to have

        void Bind(SceneFields& fields) { fields.Bind(NAMED(UpArrow, NextInfo, MaxInfo)); }
        void Show(int64_t before, int64_t now, bool isMax) const;
    };

    void Bind(SceneFields& fields) override;
    void ShowLayer(const EscapeResultData& result);
    void ShowFeathers(const EscapeData* before, const EscapeData* now);
    void ShowCrystals(const EscapeResultData& result, int64_t before);

    Handle<ClipPlayer> _anim; // "Default"
    Handle<Label> _textLayer;

    Handle<QelUITextCountUp> _textGetFeatherNum;
    Handle<SceneObject> _textGetFeatherGlow;
    Handle<QelUITextAnimation> _textGetFeatherAnimation, _textGetCrystalAnimation; // for more than nothing
    Gain _speed, _stamina;
    std::vector<Handle<EscapeBootsIcon>> _preBootsIcon, _newBootsIcon; // a step each
    Handle<CombineText> _preStaminaText, _newStaminaText;
    Handle<SceneObject> _staminaMax; // beside the new one
    Colour _grownColor, _sameColor;

    Handle<QelUITextCountUp> _textGetCrystalNum;
    Handle<Label> _textDungeonCrystalNum, _textTimeBonusCrystalNum, _textTotalCrystalNum;
    Handle<SceneObject> _spiritBonusRoot;
    Handle<CombineText> _spiritBonusRate;
};

} // namespace App
