#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A card that opens an evening; the texts are those of the first one with the record book.
class CampOpeningSimple final : public QelComponent
{
public:
    void SetText(const Text& text1, const Text& text2);
    void StartIn();
    Routine WaitIn();

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _anim; // "Default" is all of it
    Handle<Label> _textMessage1, _textMessage2;
};

class CampOpening final : public QelComponent
{
public:
    void CreateOpening(bool isTutorial);
    void StartIn();
    Routine WaitIn();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _normalCard, _tutorialCard)); }

    Handle<SceneObject> _root;
    Ref<const Template> _normalCard, _tutorialCard;
    Handle<CampOpeningSimple> _opening;
};

} // namespace App
