// A view that finds its own parts below its object, so that its template need not name them.
#pragma once

namespace Ostrevan::Shared::Views {

class IReferencesUpdater {
public:
    virtual void UpdateReferences() = 0;

protected:
    ~IReferencesUpdater() = default;
};

} // namespace Ostrevan::Shared::Views
