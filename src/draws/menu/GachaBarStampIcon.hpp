#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/gacha_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// The stamp of a gacha's card, on the image beside it.
class GachaBarStampIcon final : public QelComponent
{
public:
    void Initialize(int64_t gachaId);
    void Initialize(MstGachaDisplayTypeEnum displayType);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spriteContainer)); }

    Handle<SpriteContainer> _spriteContainer;
};

} // namespace App
