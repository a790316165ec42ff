#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// The ground of a card, which shows how rare something is; cards may have a frame over their picture, too.
class CommonRarityBase final : public QelComponent
{
public:
    void Initialize(int64_t rarityId); // 1 to 6; hidden for any other

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _image, _frame;
};

} // namespace App
