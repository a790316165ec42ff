#pragma once
#include "dialogs/Screen.hpp"
#include "kit/rescue/RescueStockButton.hpp"
#include "records/user/rescue.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// One kind of what rescued crews have given, and what it does: rescue/RescueProofListItem.json
class RescueProofListItem final : public QelComponent
{
public:
    void Setup(const RescueItemModel* item); // hidden for none, or one that nobody knows

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_textProofTitle, _textProofEffect, _textProofNum, _imgProofType, _spriteContainer));
    }

    Handle<Label> _textProofTitle, _textProofEffect, _textProofNum;
    Handle<Image> _imgProofType;
    Handle<SpriteContainer> _spriteContainer;
};

// All kinds that the crew has, as many as there are rows: rescue/RescueProofList.json
class RescueProofList final : public Screen
{
public:
    static int64_t CountAll(const List<Ref<RescueItemModel>>& items);
    void Setup(const List<Ref<RescueItemModel>>& items, const Callback<void()>& onClose);
    void OnTapBack() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_closeButton, _textProofNum, _items)); }
    void WhenCreated() override;

    Handle<AppButton> _closeButton;
    Handle<Label> _textProofNum;
    std::vector<Handle<RescueProofListItem>> _items;
    Callback<void()> _onClose;
};

// How many of them there are: rescue/RescueProof.json
class RescueProof final : public RescueStockButton<List<Ref<RescueItemModel>>, RescueProofList>
{
};

} // namespace App
