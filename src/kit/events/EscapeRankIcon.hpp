#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/escape_names.hpp"

#include <array>

namespace App
{

// How quickly somebody got out of a cave: events/EscapeRankIcon.json
class EscapeRankIcon final : public QelComponent
{
public:
    void Initialize(MstEscapeClearRankTypeEnum clearRank, bool addImage); // a second one lies over it, for clips
    MstEscapeClearRankTypeEnum GetRank() const { return _rank; }
    void SetScale(float x, float y, float z) { GetTransform()->SetLocalScale({x, y, z}); }

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _rankImage, _rankImageAdd;
    std::array<std::string, 4> _rankSprite; // S, A, B, none
    Handle<SceneObject> _additionalInfo;
    Handle<Label> _additionalText; // "++"
    MstEscapeClearRankTypeEnum _rank{};
};

} // namespace App
