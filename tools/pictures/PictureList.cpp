#include "pictures/PictureList.hpp"

namespace Pictures
{

namespace
{

void Replace(std::string& text, const std::string& mark, std::string_view by)
{
    const size_t at = text.find(mark);
    if (at != std::string::npos)
        text.replace(at, mark.size(), by);
}

std::vector<PictureWish> Combine(const std::vector<PictureWish>& wishes, const Value& choice, const Value& shapes)
{
    const Value& options = choice.IsText() ? shapes[choice.Text()] : choice;
    std::vector<PictureWish> combined;
    for (const PictureWish& wish : wishes)
        for (const Value& option : options.Items())
        {
            std::string name = !options.IsList() ? option.Name()
                : option.IsText()                ? std::string(option.Text())
                                                 : option.ToJson();
            if (option["id"].Exists())
                name = option["id"].ToJson();
            PictureWish next = wish;
            Replace(next.Name, "{" + choice.Name() + "}", name);
            if (choice.IsText() || !option.IsObject())
                next.Arguments.Set(choice.Name(), choice.IsText() ? Value(std::string_view(option.Name())) : option);
            else
                for (const Value& argument : option.Items())
                    next.Arguments.Set(argument.Name(), argument);
            combined.push_back(std::move(next));
        }
    return combined;
}

} // namespace

std::vector<PictureWish> ReadPictureList(const Value& list, const Value& shapes)
{
    std::vector<PictureWish> all;
    for (const Value& entry : list.Items())
    {
        std::vector<PictureWish> wishes{{std::string(entry["name"].Text()), entry}};
        for (const Value& choice : entry["each"].Items())
            wishes = Combine(wishes, choice, shapes);
        all.insert(all.end(), wishes.begin(), wishes.end());
    }
    return all;
}

} // namespace Pictures
