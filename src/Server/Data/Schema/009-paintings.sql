-- The painted pictures that players can hang. Another version would paint something else from the same words.
ALTER TABLE pictures ADD COLUMN jpeg BYTEA;
