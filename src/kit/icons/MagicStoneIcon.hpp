#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

// A magic stone: the kind of its ability, and its short name.
class MagicStoneIcon final : public QelComponent
{
public:
    void Initialize(int64_t magicStoneId); // below 1: a question mark
    void Initialize(const ItemModel* item); // nothing for another kind of item
    void SetQuestion();

private:
    void Bind(SceneFields& fields) override;
    void ShowText(const Text& text);
    void ShowSign(const std::string& picture);

    Handle<Image> _iconImage, _glassImage; // the sign of its ability; the stone itself, where there is room
    Handle<SceneObject> _shortTextRoot;
    Handle<Label> _shortText;
};

} // namespace App
