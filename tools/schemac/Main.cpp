// schemac SCHEMA-FOLDER [OUTPUT-FOLDER] tells every fault of the schema files; where there is none, it makes the
// records.
#include "Writer.hpp"

#include <iostream>

int main(int count, char** arguments)
{
    if (count != 2 && count != 3)
    {
        std::cerr << "schemac SCHEMA-FOLDER [OUTPUT-FOLDER]\n";
        return 2;
    }
    try
    {
        const Schema schema(arguments[1]);
        for (const SchemaFault& fault : schema.Faults)
            std::cerr << arguments[1] << "/" << fault.At.File << ":" << fault.At.Line << ": " << fault.Text << "\n";
        if (!schema.Faults.empty())
            return 1;
        if (count == 3)
            WriteRecords(schema, arguments[2]);
        else
            std::cout << schema.Tables.size() << " tables, " << schema.Commands.size()
                      << " commands. A new command gets the key " << schema.GetNextFreeKey() << ".\n";
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "schemac: " << error.what() << "\n";
        return 1;
    }
}
