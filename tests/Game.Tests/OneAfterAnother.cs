// Tests run one at a time, because they share the static instances of the managers.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
