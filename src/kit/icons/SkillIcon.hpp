#pragma once
#include "data/queries/style/ClientSkillData.hpp"
#include "kit/icons/SkillIconImage.hpp"

namespace App
{

// A skill's picture, on a ground that tells those for overdrive from the others.
class SkillIcon final : public QelComponent
{
public:
    void Initialize(const ClientSkillRecord& skill);

private:
    void Bind(SceneFields& fields) override;

    Handle<SkillIconImage> _iconImage;
    Handle<Image> _baseImage;
    std::string _baseSprites[2]; // for most of them; for overdrive
};

} // namespace App
