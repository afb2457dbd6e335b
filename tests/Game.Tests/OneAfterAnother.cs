// The managers are reached through shared instances, so one test runs at a time.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
