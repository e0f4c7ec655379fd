#include "app/Start.h"

#include "runtime/content/Templates.h"
#include "runtime/services/WorldServices.h"

void StartApp(const std::string& storeFile) {
    if (!storeFile.empty()) services->store = Store(storeFile);
    Object* loader = templates->Load("Loader");
    if (!loader) throw std::runtime_error("The content is missing: build it with 'make'");
    loader->Copy();
}
