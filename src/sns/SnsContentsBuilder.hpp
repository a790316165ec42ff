#pragma once
#include "base/Format.hpp"
#include "sns/SnsContents.hpp"

namespace App
{

// Puts together what is told of one kind of moment, from the row that the design data have for it.
//   return SnsContentsBuilder(Kind::WeaponUpgradeSuccess).Say({name}).AddTags1({rate}).Build();
class SnsContentsBuilder
{
public:
    using Arguments = std::initializer_list<FormatArgument>;

    explicit SnsContentsBuilder(MstSnsMessageEnum kind);

    SnsContentsBuilder& Say(Arguments arguments = {}); // {0} and so on, in the row's message
    SnsContentsBuilder& AddTags1(Arguments arguments = {}) { return AddLines(_tags1, arguments); } // one a line
    SnsContentsBuilder& AddTags2(Arguments arguments = {}) { return AddLines(_tags2, arguments); }
    SnsContentsBuilder& AddTag(std::string tag); // none if it is empty
    SnsContentsBuilder& AddCharas(const List<int64_t>& charaIds); // all of them as one tag
    SnsContentsBuilder& AddLines(std::string_view tags, Arguments arguments = {});
    SnsContentsBuilder& SetMessage(std::string message);
    SnsContents::Data Build(); // with what the player always adds; only the kind as long as nothing was said

private:
    SnsContents::Data _data;
    std::string _message, _tags1, _tags2;
    bool _isSaid = false; // there are words for it, and all that they name
};

namespace SnsNames
{

std::string GetUserName(); // the player's
std::string GetLayerName(int64_t worldLayerId);
std::string GetCharaName(int64_t charaId); // the hero's is "you"
std::string GetStyleName(int64_t styleId); // with the person's
std::string JoinCharas(const List<int64_t>& charaIds);
std::string Join(const std::vector<std::string>& names); // as one tag

} // namespace SnsNames

} // namespace App
