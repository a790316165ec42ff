#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"

#include <string>

namespace App
{

// A painted person of paper parts, whose clips move them: content/templates/living/Person.json
// A track plays one clip at a time, and higher ones lie over lower ones. Whether a clip comes round stands in the clip.
class AppSkeletalWidget final : public QelComponent
{
public:
    std::string Mood; // of the pictures that lie on the painted face, "smile"; empty for the face itself. Clips say it

    std::string PictureOf(std::string_view mood) const { return _pictures + "_" + std::string(mood); }
    bool HasAnimation(std::string_view name) const;
    void SetAnimation(int track, std::string_view name, float fadeSeconds = 0) const;
    void AddAnimation(int track, std::string_view name) const; // once the one that plays there is over

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenFieldsChanged() override;

    std::string _pictures; // "person/11012": "…_knee" is all of the person, "…_smile" a mood
    std::string _pose = "knee"; // or another picture of all of them
    Handle<Image> _body, _face;
    Handle<ClipPlayer> _clips;
};

} // namespace App
